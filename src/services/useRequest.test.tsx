import { act, renderHook } from '@testing-library/react-native';
import { type PropsWithChildren, StrictMode } from 'react';
import { Provider } from 'react-redux';
import { applyMiddleware, legacy_createStore, type Middleware, type UnknownAction } from 'redux';
import { SESSION } from '@/config/actionTypes';
import { Reducers } from '@/shell/store/reducers';
import { logout, logoutFailure, logoutInit, logoutSuccess, signOut } from './session/logout';
import { toDroppedType } from './slices/requestSlice';
import { useSubmit } from './useRequest';

const refusal = { status: 500 };
const [accepted, refused] = [logoutSuccess({ success: true }), logoutFailure(refusal as never)];

/** Screens that share a slice, and services that answer when the test says so, or in the very dispatch. */
function openScreens() {
  const quick = { answer: undefined as UnknownAction | undefined };
  const services: Middleware = (store) => (next) => (action) => {
    next(action);
    if (quick.answer && (action as UnknownAction).type === logout({}).type) store.dispatch(quick.answer);
  };
  const store = legacy_createStore(Reducers(), applyMiddleware(services));
  const wrapper = ({ children }: PropsWithChildren) => (
    <StrictMode>
      <Provider store={store}>{children}</Provider>
    </StrictMode>
  );
  const open = () => {
    const heard = jest.fn();
    const { result } = renderHook(() => useSubmit(signOut, heard), { wrapper });
    return {
      heard,
      send: () => act(() => result.current.send({})),
      forget: () => act(() => result.current.forget()),
      sees: () => {
        const { data, fetching, isAwaited, fetched, error } = result.current;
        return { fetching, isAwaited, answer: fetched && (error || data) };
      },
    };
  };
  return { quick, open, dispatch: (action: UnknownAction) => act(() => void store.dispatch(action)) };
}

const NOTHING = { fetching: false, isAwaited: false, answer: false };
const WAITING = { fetching: true, isAwaited: true, answer: false };
const BUSY = { ...WAITING, isAwaited: false };
const ACCEPTED = { ...NOTHING, answer: { success: true } };
const REFUSED = { ...NOTHING, answer: refusal };

test('an answer is seen by the screen that sent for it, until that sends again or another does', () => {
  const { open, dispatch } = openScreens();
  const [one, other] = [open(), open()];
  one.send();
  expect([one.sees(), other.sees()]).toEqual([WAITING, BUSY]);
  dispatch(accepted);
  expect([one.sees(), other.sees(), open().sees()]).toEqual([ACCEPTED, NOTHING, NOTHING]);
  one.send();
  expect(one.sees()).toEqual(WAITING);
  dispatch(refused);
  expect(one.sees()).toEqual(REFUSED);

  other.send();
  dispatch(accepted);
  expect([one.sees(), other.sees()]).toEqual([NOTHING, ACCEPTED]);
  expect(one.heard).toHaveBeenCalledTimes(2);
  expect(other.heard).toHaveBeenCalledTimes(1);
});

test('a forgotten sending keeps the next from being sent until it has ended, and its answer never shows', () => {
  const { open, dispatch } = openScreens();
  const one = open();
  one.send();
  one.forget();
  expect(one.sees()).toEqual(BUSY);
  dispatch(accepted);
  expect(one.sees()).toEqual(NOTHING);
  one.send();
  dispatch(refused);
  expect(one.sees()).toEqual(REFUSED);
  expect(one.heard).toHaveBeenCalledTimes(1);
});

test.each([
  ['the session ends', { type: SESSION.ENDED }],
  ['the request is dropped', { type: toDroppedType(logout({}).type) }],
  ['somebody else empties the slice', logoutInit()],
])('nothing is on its way once %s', (_, end) => {
  const { open, dispatch } = openScreens();
  const one = open();
  one.send();
  dispatch(end);
  expect(one.sees()).toEqual(NOTHING);
});

test('each answer is heard of, also when it comes in the very dispatch', () => {
  const { open, quick } = openScreens();
  const one = open();
  quick.answer = refused;
  one.send();
  one.send();
  expect(one.sees()).toEqual(REFUSED);
  expect(one.heard).toHaveBeenCalledTimes(2);
});
