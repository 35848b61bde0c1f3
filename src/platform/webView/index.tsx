import { useImperativeHandle, useRef } from 'react';
import { WebView as NativeWebView } from 'react-native-webview';
import { original, reachable } from '../hosts';
import type { WebViewProps } from './types';
import { useRepeatedNews } from './useRepeatedNews';

export function WebView({ ref, address, headers, incognito, mayLoad, onMessage, ...events }: WebViewProps) {
  const view = useRef<NativeWebView<object>>(null);
  useImperativeHandle(ref, () => ({
    goBack: () => view.current?.goBack(),
    reload: () => view.current?.reload(),
    inject: (script) => view.current?.injectJavaScript(`${script}; true;`),
  }));
  const onProgress = useRepeatedNews(view, () => events.onProgress?.());
  return (
    <NativeWebView<object>
      ref={view}
      source={{ uri: reachable(address), headers }}
      incognito={incognito}
      nestedScrollEnabled
      javaScriptEnabled
      domStorageEnabled
      sharedCookiesEnabled={false}
      onLoadProgress={onProgress}
      onError={events.onError}
      onNavigationStateChange={({ url, canGoBack }) =>
        events.onMove?.({ url: original(url ?? ''), canGoBack })
      }
      // iPhones ask for the frames within a page too.
      onShouldStartLoadWithRequest={({ url, isTopFrame }) =>
        isTopFrame === false || (mayLoad?.(original(url ?? '')) ?? true)
      }
      onMessage={({ nativeEvent }) => onMessage?.(nativeEvent.data, original(nativeEvent.url))}
    />
  );
}
