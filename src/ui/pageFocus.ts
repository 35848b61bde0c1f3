/**
 * These functions pause timers and animations on pages that are covered by another page. Phones keep such pages
 * mounted, and lay them out as if they were visible. Without a pause, they would slow down the page in front.
 */
import { NavigationContext } from '@react-navigation/native';
import { type ContextType, use } from 'react';

const isAlwaysFocused = () => true;

/** Returns a function that checks whether the surrounding page is in front. Outside a page, it always returns true. */
export const usePageFocusCheck = () => use(NavigationContext)?.isFocused ?? isAlwaysFocused;

/**
 * Calls `run` every second while the page is in front, and at once when the shopper returns to it. `page` comes from
 * `NavigationContext`, and is undefined outside a page. Returns a function that stops this.
 */
export function runEverySecondWhileFocused(page: ContextType<typeof NavigationContext>, run: () => void) {
  const isInFront = page?.isFocused ?? isAlwaysFocused;
  const timer = setInterval(() => isInFront() && run(), 1000);
  const removeFocusListener = page?.addListener('focus', run);
  return () => {
    clearInterval(timer);
    removeFocusListener?.();
  };
}
