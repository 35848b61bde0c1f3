import { act, render, screen } from '@testing-library/react-native';
import { Suspense } from 'react';
import { Text, View } from 'react-native';
import { createLazyScreen } from './lazyScreen';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const waitForRetry = () => act(() => jest.advanceTimersByTimeAsync(3000));

test("a screen whose code couldn't be loaded opens when the connection is back", async () => {
  let isOnline = false;
  const Screen = createLazyScreen(async () => {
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
  await waitForRetry();
  screen.getByText('Loading');
  isOnline = true;
  await waitForRetry();
  screen.getByText('Here it is');
});
