/**
 * A frame in the browser. The sandbox serves its pages at the app's own address, so the frame's links and
 * messages can be followed; a page from elsewhere is only shown.
 */
import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { addGuardEntry } from '../back/index.web';
import { toProductionUrl, toReachableUrl } from '../hosts';
import type { WebViewProps } from './types';
import { useEventAfterMount } from './useEventAfterMount';

interface PageWindow extends Window {
  ReactNativeWebView?: { postMessage(text: string): void };
}

/** A frame can't send headers: the page is asked for once with them, and the frame opens where that led. */
function useFrameUrl(address: string, headers: WebViewProps['headers']) {
  const [entrance, setEntrance] = useState(headers ? undefined : toReachableUrl(address));
  useEffect(() => {
    if (!headers) return setEntrance(toReachableUrl(address));
    fetch(toReachableUrl(address), { headers, credentials: 'same-origin' }).then(
      (answer) => setEntrance(answer.url),
      () => setEntrance(toReachableUrl(address)),
    );
  }, [address, headers]);
  return entrance;
}

export const canGainMemory = () => true;

export function WebView({ ref, address, headers, ...events }: WebViewProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  /** The pages behind the shown one. Kept here, so that the browser's own history stays the app's. */
  const behind = useRef<string[]>([]);
  const entrance = useFrameUrl(address, headers);

  const page = () => {
    try {
      const window = frame.current?.contentWindow as PageWindow | null | undefined;
      return window?.document ? window : undefined;
    } catch {
      return undefined;
    }
  };

  useImperativeHandle(ref, () => ({
    goBack: () => {
      const last = behind.current.pop();
      if (last) page()?.location.replace(last);
    },
    reload: () => page()?.location.reload(),
    inject: (script) => {
      const document = page()?.document;
      if (!document) return;
      const element = document.createElement('script');
      element.textContent = script;
      document.head.append(element);
    },
  }));

  const follow = (event: MouseEvent) => {
    const link = (event.target as Element).closest?.('a');
    const shown = page();
    if (!link?.href || !shown) return;
    event.preventDefault();
    if (events.mayLoad?.(toProductionUrl(link.href)) === false) return;
    behind.current.push(shown.location.href);
    shown.location.replace(link.href);
  };

  const onLoad = useEventAfterMount(frame, () => {
    const shown = page();
    if (shown) {
      const url = toProductionUrl(shown.location.href);
      shown.ReactNativeWebView = { postMessage: (text) => events.onMessage?.(text, url) };
      // The app's own page hears of no tap in here.
      shown.document.addEventListener('click', addGuardEntry);
      shown.document.addEventListener('click', follow);
      // Where a page led by itself is asked about too, if only once it is there.
      if (url !== address) events.mayLoad?.(url);
      events.onMove?.({ url, canGoBack: behind.current.length > 0 });
    }
    events.onProgress?.();
  });

  return (
    <iframe
      ref={frame}
      title="Shop page"
      src={entrance}
      onLoad={onLoad}
      onError={events.onError}
      style={{ border: 0, flex: 1, width: '100%' }}
    />
  );
}
