import { useEffect, useEffectEvent, useState } from 'react';
import { useCountdown } from '@/ui/views/useCountdown';

/** How a number of seconds reads on a clock. Hours go on beyond 24. */
export const toClockTime = (seconds: number) => ({
  hours: Math.floor(seconds / 3600),
  minutes: Math.floor(seconds / 60) % 60,
  seconds: Math.floor(seconds) % 60,
});

const padToTwoDigits = (part: number) => String(part).padStart(2, '0');

type Time = number | string | undefined;

export const secondsUntil = (end: Time) => (Number(end) - Date.now()) / 1000;

/** Whether now lies between two times in milliseconds, which the content service writes as numbers or as text. */
export const isNowBetween = (start: Time, end: Time) =>
  Number(start) <= Date.now() && Date.now() <= Number(end);

export interface CountdownProps {
  totalSeconds: number;
  /** Called once when the time is up. */
  hideTimer: () => void;
}

/** Counts from what was left when it was first drawn. */
export function useTimeLeft({ totalSeconds, hideTimer }: CountdownProps) {
  const [start] = useState(Math.floor(totalSeconds));
  const left = useCountdown(start);
  const end = useEffectEvent(hideTimer);
  useEffect(() => {
    if (left < 0) end();
  }, [left]);
  const { hours, minutes, seconds } = toClockTime(Math.max(left, 0));
  return { isTicking: left < start, parts: [hours, minutes, seconds].map(padToTwoDigits) };
}
