/** Shows the web shop's page for paths without a screen. Links to pages that have a screen are opened there. */
import { type RouteProp, useNavigation, useRoute } from '@react-navigation/native';
import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { useDispatch } from 'react-redux';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { profile } from '@/features/account/state/profile';
import { getHeaderCart } from '@/features/basket/state/headerCart';
import { basketShowShimmer } from '@/features/basket/state/page';
import { onBack } from '@/platform/back';
import { canLeaveIncognito, WebView } from '@/platform/webView';
import type { WebViewHandle } from '@/platform/webView/types';
import { AlertManager } from '@/services/alerts/alertManager';
import { leaveScreen } from '@/services/navigation/leaveScreen';
import { exclueOtherDomains, toSitePath } from '@/services/navigation/links';
import { navigate } from '@/services/navigation/navigation';
import { HOME_PATH, type Routes, type ScreenNavigation } from '@/services/navigation/routes';
import { useSubmit } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { classifyPageRequest } from './classifyPageRequest';
import { getWebPage } from './getWebPage';
import { PageLoader } from './PageLoader';
import { webViewScript } from './pageScript';
import { useSessionHeaders } from './useSessionHeaders';

export default function WebViewPage() {
  const navigation = useNavigation<ScreenNavigation>();
  const { path = HOME_PATH } = useRoute<RouteProp<Routes, 'WebView'>>().params ?? {};
  const dispatch = useDispatch();
  const { address, needsSession } = getWebPage(path);

  const webView = useRef<WebViewHandle>(null);
  const [page, setPage] = useState({ url: '', canGoBack: false });
  const [isLoading, setLoading] = useState(true);
  const [incognito, setIncognito] = useState(true);
  const loginRetries = useRef(0);
  // An expired token is refreshed by any request for the signed-in shopper. If the session has ended, such a request
  // signs them out. The profile request is used for this.
  const { isSubmitting: isRefreshingToken, send: refreshToken } = useSubmit(profile, () => setLoading(true));
  const headers = useSessionHeaders(needsSession && !isRefreshingToken);

  const hasPreviousPage = page.canGoBack && !page.url.includes(toSitePath(path));
  const goBack = () => {
    if (!webView.current && !isRefreshingToken) return;
    if (webView.current && hasPreviousPage) webView.current.goBack();
    else leaveScreen(navigation);
  };
  // While there is a previous page, an iPhone's swipe goes back within the web view. The screen's own swipe gesture
  // would leave all pages at once.
  useEffect(() => navigation.setOptions({ gestureEnabled: !hasPreviousPage }), [navigation, hasPreviousPage]);
  const latestGoBack = useRef(goBack);
  useEffect(() => {
    latestGoBack.current = goBack;
  });
  useEffect(() => navigation.setParams({ handleWebViewBack: () => latestGoBack.current() }), [navigation]);
  // This listener is added only once. If it were added again later, it would be called before that of a dialog above.
  useEffect(
    () =>
      onBack(() => {
        const isShown = navigation.isFocused();
        if (isShown) latestGoBack.current();
        return isShown;
      }),
    [navigation],
  );

  /**
   * Loads the page again when it has redirected to the login: with a new token for a signed-in shopper, and outside
   * incognito mode for a guest, who couldn't sign in otherwise. Returns false if that has been tried already.
   */
  const retryPageBeforeLogin = () => {
    const isSignedIn = !!headers?.at;
    // A signed-in shopper gets two attempts, because the response with the new token may get lost.
    const maxGuestRetries = canLeaveIncognito() ? 1 : 0;
    const maxRetries = isSignedIn ? 2 : maxGuestRetries;
    if (loginRetries.current >= maxRetries) return false;
    loginRetries.current += 1;
    setIncognito(false);
    if (isSignedIn) refreshToken({});
    else webView.current?.reload();
    return true;
  };
  const mayLoad = (url: string) => {
    if (url.includes('/login') && retryPageBeforeLogin()) return false;
    const request = classifyPageRequest(url, path);
    if (request.kind === 'page') return true;
    if (request.kind === 'accountDeleted') {
      navigation.popTo('Menu', { isShouldShowPopUp: true });
      return false;
    }
    if (url.includes('/cart')) dispatch(basketShowShimmer());
    if (request.replacesPage) navigation.replace('Cart');
    else navigate(request.path);
    return false;
  };

  const onMessage = (text: string, sender: string) => {
    if (!exclueOtherDomains(sender)) return;
    if (text === 'reviewSubmitted') {
      leaveScreen(navigation);
      AlertManager.showReviewSubmitMessage();
    }
    if (text === 'addedToCartFromFav') {
      const { country, lang } = runtimePageProps;
      dispatch(getHeaderCart({ country, lang, concept: BUILD_CONCEPT }));
    }
  };

  if (needsSession && !headers) return <PageLoader />;
  return (
    <View style={styles.page}>
      <WebView
        ref={webView}
        address={address}
        headers={headers}
        incognito={incognito}
        canSwipeBack={hasPreviousPage}
        onProgress={() => {
          webView.current?.inject(webViewScript);
          setLoading(false);
        }}
        onError={() => setLoading(false)}
        onNavigate={setPage}
        mayLoad={mayLoad}
        onMessage={onMessage}
      />
      {isLoading && <PageLoader />}
    </View>
  );
}

const styles = createStyles(({ palette }) => ({
  page: { flex: 1, backgroundColor: palette.background.white },
}));
