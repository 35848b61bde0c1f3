import { act, render, screen } from '@testing-library/react-native';
import { Suspense } from 'react';
import { Text, View } from 'react-native';
import { lazyScreen } from './lazyScreen';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const pass = () => act(() => jest.advanceTimersByTimeAsync(3000));

test('a screen whose code got lost on the way comes once there is a connection again', async () => {
  let isOnline = false;
  const Screen = lazyScreen(async () => {
    if (!isOnline) throw new Error('Network request failed');
    return { default: () => <Text>Here it is</Text> };
  }).get();
  render(
    <View>
      <Suspense fallback={<Text>Loading</Text>}>
        <Screen />
      </Suspense>
    </View>,
  );
  await pass();
  screen.getByText('Loading');
  isOnline = true;
  await pass();
  screen.getByText('Here it is');
});
