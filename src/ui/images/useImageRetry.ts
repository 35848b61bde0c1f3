import { useEffect, useEffectEvent } from 'react';

const FIRST_RETRY_DELAY_MS = 15_000;

/**
 * Loads a failed image again in the background, and calls `onFetched` when this has succeeded. Each delay is twice as
 * long as the one before, because the URL may be wrong, and then all attempts fail.
 */
export function useImageRetry(
  failedUrl: string | undefined,
  tryToFetchImage: (url: string) => Promise<boolean>,
  onFetched: () => void,
) {
  const showImage = useEffectEvent(onFetched);
  useEffect(() => {
    if (!failedUrl) return;
    let isCancelled = false;
    let timer: ReturnType<typeof setTimeout>;
    const retryAfter = (delayMs: number) => {
      timer = setTimeout(async () => {
        const isFetched = await tryToFetchImage(failedUrl).catch(() => false);
        if (isCancelled) return;
        if (isFetched) showImage();
        else retryAfter(2 * delayMs);
      }, delayMs);
    };
    retryAfter(FIRST_RETRY_DELAY_MS);
    return () => {
      isCancelled = true;
      clearTimeout(timer);
    };
  }, [failedUrl, tryToFetchImage]);
}
