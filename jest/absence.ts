import { act } from '@testing-library/react-native';
import { AppState } from 'react-native';

/**
 * Puts the app away, and comes back to it so many minutes later. What it does after pauses from then on needs the test's
 * own clock, and must not go on in the next test: give the real one back with `jest.useRealTimers()`.
 */
export function leaveAppFor(minutes: number) {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  const since = Date.now();
  const clock = jest.spyOn(Date, 'now');
  for (const [state, passed] of [['background', 0] as const, ['active', minutes] as const]) {
    clock.mockReturnValue(since + passed * 60_000);
    act(() => {
      AppState.currentState = state;
      for (const [, tell] of jest.mocked(AppState.addEventListener).mock.calls) tell(state);
    });
  }
  clock.mockRestore();
}
