import { act } from '@testing-library/react-native';
import { AppState } from 'react-native';

/**
 * Simulates that the app was in the background for some minutes. This switches on Jest's fake timers, so a test must
 * advance them whenever the app waits. Call `jest.useRealTimers()` at the end of the test.
 */
export function simulateAbsence(minutes: number) {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  const startTime = Date.now();
  const mockedNow = jest.spyOn(Date, 'now');
  const changeAppState = (state: 'background' | 'active', passedMinutes: number) => {
    mockedNow.mockReturnValue(startTime + passedMinutes * 60_000);
    act(() => {
      AppState.currentState = state;
      for (const [, listener] of jest.mocked(AppState.addEventListener).mock.calls) listener(state);
    });
  };
  changeAppState('background', 0);
  changeAppState('active', minutes);
  mockedNow.mockRestore();
}
