import { useEffect, useEffectEvent } from 'react';

const FIRST_RETRY_DELAY_MS = 15_000;

/**
 * Loads a failed image again in the background, and calls `onFetched` when it is there. Each delay is twice as long as
 * the one before, because a URL may be wrong for good.
 */
export function useImageRetry(
  failedUrl: string | undefined,
  fetchImage: (url: string) => Promise<boolean>,
  onFetched: () => void,
) {
  const showImage = useEffectEvent(onFetched);
  useEffect(() => {
    if (!failedUrl) return;
    let isCancelled = false;
    let timer: ReturnType<typeof setTimeout>;
    const retryAfter = (delayMs: number) => {
      timer = setTimeout(async () => {
        const isFetched = await fetchImage(failedUrl).catch(() => false);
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
  }, [failedUrl, fetchImage]);
}
