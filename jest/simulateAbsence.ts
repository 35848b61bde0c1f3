import { act } from '@testing-library/react-native';
import { AppState } from 'react-native';

/**
 * Simulates that the app was in the background for some minutes. This starts Jest's fake timers, which the app needs
 * for its delays from then on. Call `jest.useRealTimers()` at the end of the test, so that it doesn't affect the next
 * one.
 */
export function simulateAbsence(minutes: number) {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  const start = Date.now();
  const mockedNow = jest.spyOn(Date, 'now');
  const changeAppState = (state: 'background' | 'active', passedMinutes: number) => {
    mockedNow.mockReturnValue(start + passedMinutes * 60_000);
    act(() => {
      AppState.currentState = state;
      for (const [, listener] of jest.mocked(AppState.addEventListener).mock.calls) listener(state);
    });
  };
  changeAppState('background', 0);
  changeAppState('active', minutes);
  mockedNow.mockRestore();
}
