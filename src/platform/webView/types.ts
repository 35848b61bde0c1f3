/** Props and methods of a web page inside the app. All URLs are the real ones, not those of the sandbox. */
import type { Ref } from 'react';

export interface WebViewHandle {
  goBack(): void;
  reload(): void;
  inject(script: string): void;
}

export interface WebViewProps {
  ref?: Ref<WebViewHandle>;
  url: string;
  /** Only sent with the request for the first page. */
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
  onMessage?: (text: string, pageUrl: string) => void;
}
