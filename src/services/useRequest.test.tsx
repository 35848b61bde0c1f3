import { act, renderHook } from '@testing-library/react-native';
import { type PropsWithChildren, StrictMode } from 'react';
import { Provider } from 'react-redux';
import { applyMiddleware, legacy_createStore, type Middleware, type UnknownAction } from 'redux';
import { SESSION } from '@/config/actionTypes';
import { createRootReducer } from '@/shell/store/reducers';
import { logout, logoutFailure, logoutInit, logoutSuccess, signOut } from './session/logout';
import { getStopLoadingActionType } from './slices/requestSlice';
import { useSubmit } from './useRequest';

const serverError = { status: 500 };
const success = logoutSuccess({ success: true });
const failure = logoutFailure(serverError as never);

/**
 * Creates screens that share a slice. A test dispatches the response itself, or sets `immediate.response`, which then
 * arrives while the request is being dispatched.
 */
function createScreens() {
  const immediate = { response: undefined as UnknownAction | undefined };
  const backend: Middleware = (store) => (next) => (action) => {
    next(action);
    const isRequest = (action as UnknownAction).type === logout({}).type;
    if (immediate.response && isRequest) store.dispatch(immediate.response);
  };
  const store = legacy_createStore(createRootReducer(), applyMiddleware(backend));
  const wrapper = ({ children }: PropsWithChildren) => (
    <StrictMode>
      <Provider store={store}>{children}</Provider>
    </StrictMode>
  );
  const openScreen = () => {
    const onResponse = jest.fn();
    const { result } = renderHook(() => useSubmit(signOut, onResponse), { wrapper });
    return {
      onResponse,
      send: () => act(() => result.current.send({})),
      discardResponse: () => act(() => result.current.clearResponse()),
      getState: () => {
        const { data, fetching, fetched, error } = result.current;
        return { fetching, isSubmitting: result.current.isSubmitting, response: fetched && (error || data) };
      },
    };
  };
  return {
    immediate,
    openScreen,
    dispatch: (action: UnknownAction) => act(() => void store.dispatch(action)),
  };
}

const IDLE = { fetching: false, isSubmitting: false, response: false };
const SUBMITTING = { fetching: true, isSubmitting: true, response: false };
const OTHER_IS_SUBMITTING = { ...SUBMITTING, isSubmitting: false };
const SUCCEEDED = { ...IDLE, response: { success: true } };
const FAILED = { ...IDLE, response: serverError };

test('only the screen that has submitted the form gets the response', () => {
  const { openScreen, dispatch } = createScreens();
  const first = openScreen();
  const second = openScreen();
  first.send();
  expect([first.getState(), second.getState()]).toEqual([SUBMITTING, OTHER_IS_SUBMITTING]);
  dispatch(success);
  expect([first.getState(), second.getState(), openScreen().getState()]).toEqual([SUCCEEDED, IDLE, IDLE]);
  first.send();
  expect(first.getState()).toEqual(SUBMITTING);
  dispatch(failure);
  expect(first.getState()).toEqual(FAILED);

  second.send();
  dispatch(success);
  expect([first.getState(), second.getState()]).toEqual([IDLE, SUCCEEDED]);
  expect(first.onResponse).toHaveBeenCalledTimes(2);
  expect(second.onResponse).toHaveBeenCalledTimes(1);
});

test('a discarded response is never shown, but its request counts as running until it has ended', () => {
  const { openScreen, dispatch } = createScreens();
  const screen = openScreen();
  screen.send();
  screen.discardResponse();
  expect(screen.getState()).toEqual(OTHER_IS_SUBMITTING);
  dispatch(success);
  expect(screen.getState()).toEqual(IDLE);
  screen.send();
  dispatch(failure);
  expect(screen.getState()).toEqual(FAILED);
  expect(screen.onResponse).toHaveBeenCalledTimes(1);
});

test.each([
  ['the session ends', { type: SESSION.ENDED }],
  ['the request is cancelled', { type: getStopLoadingActionType(logout({}).type) }],
  ['other code resets the slice', logoutInit()],
])('a submission no longer counts as running after %s', (_, action) => {
  const { openScreen, dispatch } = createScreens();
  const screen = openScreen();
  screen.send();
  dispatch(action);
  expect(screen.getState()).toEqual(IDLE);
});

test('onResponse is called for each response, even if it arrives during the dispatch', () => {
  const { openScreen, immediate } = createScreens();
  const screen = openScreen();
  immediate.response = failure;
  screen.send();
  screen.send();
  expect(screen.getState()).toEqual(FAILED);
  expect(screen.onResponse).toHaveBeenCalledTimes(2);
});
