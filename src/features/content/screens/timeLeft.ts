import { useEffect, useEffectEvent, useState } from 'react';
import { useCountdown } from '@/ui/views/useCountdown';

/** Splits a duration in seconds. The hours can be more than 24. */
export const toHoursMinutesSeconds = (seconds: number) => ({
  hours: Math.floor(seconds / 3600),
  minutes: Math.floor(seconds / 60) % 60,
  seconds: Math.floor(seconds) % 60,
});

const toTwoDigits = (value: number) => String(value).padStart(2, '0');

/** Milliseconds since 1970, as a number or as text. */
type Time = number | string | undefined;

export const secondsUntil = (end: Time) => (Number(end) - Date.now()) / 1000;

export const isNowBetween = (start: Time, end: Time) =>
  Number(start) <= Date.now() && Date.now() <= Number(end);

export interface CountdownProps {
  totalSeconds: number;
  /** Called once when the time is up. */
  onEnd: () => void;
}

/**
 * Returns the hours, minutes and seconds that are left, as three texts with two digits each. `isTicking` is false
 * during the first second. The countdown doesn't restart when `totalSeconds` changes.
 */
export function useTimeLeft({ totalSeconds, onEnd }: CountdownProps) {
  const [initialSeconds] = useState(Math.floor(totalSeconds));
  const secondsLeft = useCountdown(initialSeconds);
  const handleEnd = useEffectEvent(onEnd);
  useEffect(() => {
    if (secondsLeft < 0) handleEnd();
  }, [secondsLeft]);
  const { hours, minutes, seconds } = toHoursMinutesSeconds(Math.max(secondsLeft, 0));
  return { isTicking: secondsLeft < initialSeconds, clockParts: [hours, minutes, seconds].map(toTwoDigits) };
}
