import { type ComponentType, lazy } from 'react';
import { importWithRetry } from '@/platform/importWithRetry';

/**
 * Creates a screen whose code is loaded when the screen opens for the first time, or earlier with `preload`. A
 * preloaded screen appears immediately. Otherwise, React first shows a placeholder, even if the code is already there.
 */
export function createLazyScreen(load: () => Promise<{ default: ComponentType }>) {
  let screen: ComponentType | undefined;
  return {
    preload: async () => {
      const module = await load();
      screen ??= module.default;
    },
    /**
     * Always returns the same component. With a new one, React would reset the screen and lose what the shopper
     * entered.
     */
    get() {
      screen ??= lazy(() => importWithRetry(load));
      return screen;
    },
  };
}

export type LazyScreen = ReturnType<typeof createLazyScreen>;
