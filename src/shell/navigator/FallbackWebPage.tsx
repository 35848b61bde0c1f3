import { useFocusEffect, useRoute } from '@react-navigation/native';
import { useRef } from 'react';
import { onBack } from '@/platform/back';
import { WebView } from '@/platform/webView';
import type { WebViewHandle } from '@/platform/webView/types';
import { getWebPage } from '../webView/getWebPage';
import { PageLoader } from '../webView/PageLoader';
import { webViewScript } from '../webView/pageScript';
import { useSessionHeaders } from '../webView/useSessionHeaders';
import { getRoutePath } from './getRoutePath';

/** Shows the web shop's page for a route that has no screen in this shop, such as the membership page in Pemmi. */
export default function FallbackWebPage() {
  const route = useRoute();
  const { url, needsSession } = getWebPage(getRoutePath(route));
  const headers = useSessionHeaders(needsSession);

  const webView = useRef<WebViewHandle>(null);
  const canGoBack = useRef(false);
  useFocusEffect(() =>
    onBack(() => {
      if (canGoBack.current) webView.current?.goBack();
      return canGoBack.current;
    }),
  );

  if (needsSession && !headers) return <PageLoader />;
  return (
    <WebView
      ref={webView}
      url={url}
      headers={headers}
      // Inject the script at each event. The first one may come before the page can run it, and until the last one, the
      // web shop's own header would be visible.
      onProgress={() => webView.current?.inject(webViewScript)}
      onNavigate={(page) => {
        canGoBack.current = page.canGoBack;
      }}
    />
  );
}
