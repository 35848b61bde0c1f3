/**
 * Simulates that the phone sleeps for some time. Meanwhile, no timer fires. When the phone wakes up, all timers that are
 * due fire at once, before the app can read any response. Needs Jest's fake timers.
 */
export function simulatePhoneSleep(milliseconds: number) {
  const { clock } = setTimeout as unknown as { clock: { jump: (milliseconds: number) => void } };
  clock.jump(milliseconds);
}
