/**
 * Phones keep the pages below the current one mounted, and lay them out as if they were visible. Timers and animations
 * there use these functions to pause, otherwise they would slow down the page in front.
 */
import { NavigationContext } from '@react-navigation/native';
import { type ContextType, use } from 'react';

const alwaysFocused = () => true;

/**
 * Returns a function that tells whether the surrounding page is in front. Outside a page, the result is always true.
 */
export const usePageFocusCheck = () => use(NavigationContext)?.isFocused ?? alwaysFocused;

/**
 * Calls `run` every second while the page is in front, and at once when the shopper returns to it. Returns a function
 * that stops this.
 */
export function runEverySecond(page: ContextType<typeof NavigationContext>, run: () => void) {
  const timer = setInterval(() => page?.isFocused() !== false && run(), 1000);
  const removeFocusListener = page?.addListener('focus', run);
  return () => {
    clearInterval(timer);
    removeFocusListener?.();
  };
}
