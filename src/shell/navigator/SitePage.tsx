/** The web shop's own page, for a route whose screen the app does not have yet. */
import { useFocusEffect, useRoute } from '@react-navigation/native';
import { useRef } from 'react';
import { onBack } from '@/platform/back';
import { WebView } from '@/platform/webView';
import type { WebViewHandle } from '@/platform/webView/types';
import { HOME_PATH, type RouteParams } from '@/services/navigation/routes';
import { PageLoader } from '../webView/PageLoader';
import { pageAddress } from '../webView/pageAddress';
import { webViewScript } from '../webView/pageScript';
import { useSessionHeaders } from '../webView/useSessionHeaders';

/** Headers and footers open some routes by name alone. */
const PATHS: Readonly<Record<string, string>> = {
  Cart: '/cart',
  Category: '/categories',
  Favourites: '/my-account/wishlist',
  Menu: '/my-account',
  Membership: '/enroll/membership',
  NotificationCentre: '/notificationCentre',
  Search: '/search',
};

/** Their pages keep the web shop's header: the app draws none. */
const WITHOUT_HEADER = ['Search', 'Scan'];

export default function SitePage() {
  const { name, params } = useRoute();
  const { path = HOME_PATH + (PATHS[name] ?? '') } = (params ?? {}) as RouteParams;
  const { address, needsSession } = pageAddress(path);
  const headers = useSessionHeaders(needsSession);

  const view = useRef<WebViewHandle>(null);
  const canGoBack = useRef(false);
  useFocusEffect(() =>
    onBack(() => {
      if (canGoBack.current) view.current?.goBack();
      return canGoBack.current;
    }),
  );

  if (needsSession && !headers) return <PageLoader />;
  return (
    <WebView
      ref={view}
      address={address}
      headers={headers}
      onProgress={() => {
        if (!WITHOUT_HEADER.includes(name)) view.current?.inject(webViewScript);
      }}
      onMove={(page) => {
        canGoBack.current = page.canGoBack;
      }}
    />
  );
}
