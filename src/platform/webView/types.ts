/** Props and methods of a web page inside the app. All URLs are the real ones, not those of the sandbox. */
import type { Ref } from 'react';

export interface WebViewHandle {
  goBack(): void;
  reload(): void;
  inject(script: string): void;
}

export interface WebViewProps {
  ref?: Ref<WebViewHandle>;
  address: string;
  /** Headers of the first page's request. */
  headers?: Readonly<Record<string, string>>;
  /** If true, no cookies or other data of the page are stored. */
  incognito?: boolean;
  /** If true, a swipe from the edge of an iPhone's screen goes back to the previous page. */
  canSwipeBack?: boolean;
  /** Called several times while a page loads, and when it has loaded. */
  onProgress?: () => void;
  onError?: () => void;
  /** Called when another page has opened. */
  onNavigate?: (page: { url: string; canGoBack: boolean }) => void;
  /** Called before a page loads. If it returns false, the current page stays. */
  mayLoad?: (url: string) => boolean;
  /** Called with each message from a page, and the page's URL. */
  onMessage?: (text: string, url: string) => void;
}
