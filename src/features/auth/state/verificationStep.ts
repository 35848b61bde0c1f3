import { createSliceWithActions } from '@/services/slices/plainSlice';

type StepState<Flag extends string, Data> = Record<Flag, boolean> & { data?: Data };

/**
 * Creates the slice of one sign-in page: whether it's open, and the data that it was opened with. Any later action of
 * the page removes that data.
 */
export function createVerificationStepSlice<Flag extends string, Data = object>(
  flag: Flag,
  types: { toggle: string; open: string; openWith: string; close: string },
) {
  const createState = (isOpen: boolean) => ({ [flag]: isOpen }) as StepState<Flag, Data>;
  return createSliceWithActions(createState(false), {
    toggle: [types.toggle, (state) => createState(!state[flag])],
    open: [types.open, () => createState(true)],
    openWith: [types.openWith, (_state, data: Data) => ({ ...createState(true), data })],
    close: [types.close, () => createState(false)],
  });
}
