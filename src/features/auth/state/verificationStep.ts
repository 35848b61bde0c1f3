import { createSliceWithActions } from '@/services/slices/plainSlice';

type StepState<OpenField extends string, Data> = Record<OpenField, boolean> & { data?: Data };

/**
 * Creates the state and the actions of one sign-in step. `openField` is the name of the field that says whether the
 * step is open. `openWithData` also stores data for the step. All other actions remove that data.
 */
export function createVerificationStepSlice<OpenField extends string, Data = object>(
  openField: OpenField,
  actionTypes: { toggle: string; open: string; openWithData: string; close: string },
) {
  const createState = (isOpen: boolean) => ({ [openField]: isOpen }) as StepState<OpenField, Data>;
  return createSliceWithActions(createState(false), {
    toggle: [actionTypes.toggle, (state) => createState(!state[openField])],
    open: [actionTypes.open, () => createState(true)],
    openWithData: [actionTypes.openWithData, (_state, data: Data) => ({ ...createState(true), data })],
    close: [actionTypes.close, () => createState(false)],
  });
}
