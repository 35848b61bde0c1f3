import { useEffect, useEffectEvent } from 'react';

const PAUSE = 15_000;

/**
 * Asks again for a picture that was lost, out of sight: its place changes only once it is there. Each pause is twice as
 * long as the last, for an address may be wrong for good.
 */
export function useImageRetry(
  lost: string | undefined,
  fetchPicture: (address: string) => Promise<boolean>,
  onFetched: () => void,
) {
  const tell = useEffectEvent(onFetched);
  useEffect(() => {
    if (!lost) return;
    let isWanted = true;
    let timer: ReturnType<typeof setTimeout>;
    const askAfter = (pause: number) => {
      timer = setTimeout(async () => {
        const isThere = await fetchPicture(lost).catch(() => false);
        if (!isWanted) return;
        if (isThere) tell();
        else askAfter(2 * pause);
      }, pause);
    };
    askAfter(PAUSE);
    return () => {
      isWanted = false;
      clearTimeout(timer);
    };
  }, [lost, fetchPicture]);
}
