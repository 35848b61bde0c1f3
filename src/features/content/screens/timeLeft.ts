import { useEffect, useEffectEvent, useState } from 'react';
import { useCountdown } from '@/ui/views/useCountdown';

/** Converts seconds to hours, minutes and seconds. The hours can be more than 24. */
export const toClockTime = (seconds: number) => ({
  hours: Math.floor(seconds / 3600),
  minutes: Math.floor(seconds / 60) % 60,
  seconds: Math.floor(seconds) % 60,
});

const padToTwoDigits = (part: number) => String(part).padStart(2, '0');

type Time = number | string | undefined;

export const secondsUntil = (end: Time) => (Number(end) - Date.now()) / 1000;

/** Checks whether the current time is between two times in milliseconds since 1970, which may be numbers or texts. */
export const isNowBetween = (start: Time, end: Time) =>
  Number(start) <= Date.now() && Date.now() <= Number(end);

export interface CountdownProps {
  totalSeconds: number;
  /** Called once when the time is up. */
  hideTimer: () => void;
}

/**
 * Returns the hours, minutes and seconds until the countdown ends, as texts. `isTicking` is false during the first
 * second. The countdown doesn't restart when `totalSeconds` changes.
 */
export function useTimeLeft({ totalSeconds, hideTimer }: CountdownProps) {
  const [initialSeconds] = useState(Math.floor(totalSeconds));
  const secondsLeft = useCountdown(initialSeconds);
  const handleEnd = useEffectEvent(hideTimer);
  useEffect(() => {
    if (secondsLeft < 0) handleEnd();
  }, [secondsLeft]);
  const { hours, minutes, seconds } = toClockTime(Math.max(secondsLeft, 0));
  return { isTicking: secondsLeft < initialSeconds, parts: [hours, minutes, seconds].map(padToTwoDigits) };
}
