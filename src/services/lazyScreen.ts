import { type ComponentType, lazy } from 'react';
import { importWithRetry } from '@/platform/importWithRetry';

/**
 * Creates a screen whose code is loaded when the screen first opens, or earlier with `preload`. Preloaded code is shown
 * immediately. Without it, React shows a placeholder for a moment, even if the code has already arrived.
 */
export function createLazyScreen(load: () => Promise<{ default: ComponentType }>) {
  let screen: ComponentType | undefined;
  return {
    preload: async () => {
      const module = await load();
      screen ??= module.default;
    },
    /**
     * Always returns the same component. A new one would make React remove the screen and lose what the shopper did
     * there.
     */
    get() {
      screen ??= lazy(() => importWithRetry(load));
      return screen;
    },
  };
}

export type LazyScreen = ReturnType<typeof createLazyScreen>;
