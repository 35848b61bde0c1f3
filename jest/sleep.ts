/**
 * The phone is in a pocket for so long. Its timers stand still, and when it wakes all that are due fire at once, before
 * any answer is read. Needs Jest's fake timers.
 */
export function sleep(milliseconds: number) {
  const { clock } = setTimeout as unknown as { clock: { jump: (milliseconds: number) => void } };
  clock.jump(milliseconds);
}
