/**
 * Shows a web page in a frame. The sandbox serves the web shop's pages at the app's own origin, so the app can control
 * their links and receive their messages. Pages from elsewhere are only shown.
 */
import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { addGuardEntry } from '../back/index.web';
import { toProductionUrl, toReachableUrl } from '../hosts';
import type { WebViewProps } from './types';
import { useEventAfterMount } from './useEventAfterMount';

interface PageWindow extends Window {
  ReactNativeWebView?: { postMessage(text: string): void };
}

/**
 * Returns the URL to show in the frame. A frame can't send headers, so the page is first requested with them here. The
 * frame then opens the URL to which that request was redirected.
 */
function useFrameUrl(address: string, headers: WebViewProps['headers']) {
  const [frameUrl, setFrameUrl] = useState(headers ? undefined : toReachableUrl(address));
  useEffect(() => {
    if (!headers) return setFrameUrl(toReachableUrl(address));
    fetch(toReachableUrl(address), { headers, credentials: 'same-origin' }).then(
      (response) => setFrameUrl(response.url),
      () => setFrameUrl(toReachableUrl(address)),
    );
  }, [address, headers]);
  return frameUrl;
}

export const canLeaveIncognito = () => true;

export function WebView({ ref, address, headers, ...events }: WebViewProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  /** URLs of the previous pages. The frame adds none of them to the browser's history, which belongs to the app. */
  const previousUrls = useRef<string[]>([]);
  const frameUrl = useFrameUrl(address, headers);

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

  const onLoad = useEventAfterMount(frame, () => {
    const pageWindow = getPageWindow();
    if (pageWindow) {
      const url = toProductionUrl(pageWindow.location.href);
      pageWindow.ReactNativeWebView = { postMessage: (text) => events.onMessage?.(text, url) };
      // Clicks in the frame don't reach the app's own page, where they would add the guard entry.
      pageWindow.document.addEventListener('click', addGuardEntry);
      pageWindow.document.addEventListener('click', openLink);
      // A page can open another one without a click. The app can only check that page after it has loaded.
      if (url !== address) events.mayLoad?.(url);
      events.onNavigate?.({ url, canGoBack: previousUrls.current.length > 0 });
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
