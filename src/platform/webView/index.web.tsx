/**
 * Shows a web page in a frame. The sandbox serves the web shop's pages at the app's own origin, so the app can control
 * their links and receive their messages. Pages from elsewhere are only shown.
 */
import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { addHistoryEntryForBackButton } from '../back/index.web';
import { toProductionUrl, toSandboxUrlIfNeeded } from '../hosts';
import type { WebViewProps } from './types';
import { useLoadHandler } from './useLoadHandler';

interface PageWindow extends Window {
  ReactNativeWebView?: { postMessage(text: string): void };
}

/**
 * Returns the URL that the frame loads. A frame can't send headers. So if there are any, this function first requests
 * the page with them, and returns the URL to which the request was redirected.
 */
function useFrameUrl(url: string, headers: WebViewProps['headers']) {
  const [frameUrl, setFrameUrl] = useState(headers ? undefined : toSandboxUrlIfNeeded(url));
  useEffect(() => {
    if (!headers) return setFrameUrl(toSandboxUrlIfNeeded(url));
    fetch(toSandboxUrlIfNeeded(url), { headers }).then(
      (response) => setFrameUrl(response.url),
      () => setFrameUrl(toSandboxUrlIfNeeded(url)),
    );
  }, [url, headers]);
  return frameUrl;
}

export const canTurnOffIncognito = () => true;

export function WebView({ ref, url, headers, ...events }: WebViewProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  /** URLs of the previous pages. They aren't in the browser's history, because the Back button belongs to the app. */
  const previousUrls = useRef<string[]>([]);
  const frameUrl = useFrameUrl(url, headers);

  /** Returns the frame's window, or undefined if the app can't control it because its page comes from another host. */
  const getPageWindow = () => {
    try {
      const window = frame.current?.contentWindow as PageWindow | null | undefined;
      return window?.document ? window : undefined;
    } catch {
      return undefined;
    }
  };

  useImperativeHandle(ref, () => ({
    goBack: () => {
      const previousUrl = previousUrls.current.pop();
      if (previousUrl) getPageWindow()?.location.replace(previousUrl);
    },
    reload: () => getPageWindow()?.location.reload(),
    inject: (script) => {
      const document = getPageWindow()?.document;
      if (!document) return;
      const element = document.createElement('script');
      element.textContent = script;
      document.head.append(element);
    },
  }));

  const openLink = (event: MouseEvent) => {
    const link = (event.target as Element).closest?.('a');
    const pageWindow = getPageWindow();
    if (!link?.href || !pageWindow) return;
    event.preventDefault();
    if (events.mayLoad?.(toProductionUrl(link.href)) === false) return;
    previousUrls.current.push(pageWindow.location.href);
    pageWindow.location.replace(link.href);
  };

  const onLoad = useLoadHandler(frame, () => {
    const pageWindow = getPageWindow();
    if (pageWindow) {
      const pageUrl = toProductionUrl(pageWindow.location.href);
      pageWindow.ReactNativeWebView = { postMessage: (text) => events.onMessage?.(text, pageUrl) };
      // Back needs a history entry, which must be added at the first click. The app's own page doesn't notice clicks in
      // the frame.
      pageWindow.document.addEventListener('click', addHistoryEntryForBackButton);
      pageWindow.document.addEventListener('click', openLink);
      // A page can open another one without a click. The app can only check that page after it has loaded.
      if (pageUrl !== url) events.mayLoad?.(pageUrl);
      events.onNavigate?.({ url: pageUrl, canGoBack: previousUrls.current.length > 0 });
    }
    events.onProgress?.();
  });

  return (
    <iframe
      ref={frame}
      title="Shop page"
      src={frameUrl}
      onLoad={onLoad}
      onError={events.onError}
      style={{ border: 0, flex: 1, width: '100%' }}
    />
  );
}
