import { type ComponentType, lazy } from 'react';
import { loadCode } from '@/platform/loadCode';

/**
 * A screen whose code comes with its first showing, or before: the splash has time to fetch the start screen's.
 * Code that is there by then is drawn at once, for React holds back what it has once waited for.
 */
export function lazyScreen(load: () => Promise<{ default: ComponentType }>) {
  let screen: ComponentType | undefined;
  return {
    preload: async () => {
      const module = await load();
      screen ??= module.default;
    },
    /** The same component ever after: another one would lose what the shopper has done on the screen. */
    get() {
      screen ??= lazy(() => loadCode(load));
      return screen;
    },
  };
}

export type LazyScreen = ReturnType<typeof lazyScreen>;
