/**
 * Phones keep the pages below another alive, and laid out as if they were seen. What goes on by itself there would take
 * its time from the page above.
 */
import { NavigationContext } from '@react-navigation/native';
import { type ContextType, use } from 'react';

const always = () => true;

/** Tells at any moment whether the page around is the one on show. */
export const useIsPageFocused = () => use(NavigationContext)?.isFocused ?? always;

/** Runs each second while the page is in front, and as soon as it is there again. Gives what ends it. */
export function eachSecond(page: ContextType<typeof NavigationContext>, run: () => void) {
  const timer = setInterval(() => page?.isFocused() !== false && run(), 1000);
  const forget = page?.addListener('focus', run);
  return () => {
    clearInterval(timer);
    forget?.();
  };
}
