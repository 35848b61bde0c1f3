import { fireEvent, render, screen } from '@testing-library/react-native';
import { Linking } from 'react-native';
import { navigationRef } from '@/services/navigation/navigation';
import { forgetSeen, ledTo } from '../../../jest/seen';
import { CloseLayer } from './Layer';
import RichText from './RichText';

jest.spyOn(navigationRef, 'getCurrentRoute').mockReturnValue(undefined);
const opened = jest.spyOn(Linking, 'openURL');
const close = jest.fn();

beforeEach(() => {
  forgetSeen();
  close.mockClear();
});

test.each([
  ['a page of the shop', '/in/en/c/women', '/in/en/c/women'],
  ['a whole address', 'https://www.example.com/terms', 'https://www.example.com/terms'],
  ['a script', 'javascript:alert(1)', undefined],
  ['another app', 'intent://scan/#Intent;scheme=zxing;end', undefined],
  ['a file', 'file:///data/secret', undefined],
])('%s is opened by the app itself or not at all, and never below the sheet', (_, link, path) => {
  render(
    <CloseLayer value={close}>
      <RichText html={`<p>See <a href="${link}">more</a><script>alert(1)</script></p>`} />
    </CloseLayer>,
  );
  expect(screen.queryByText(/alert/)).toBeNull();
  fireEvent.press(screen.getByText('more'));
  expect(ledTo()).toBe(path);
  expect(close).toHaveBeenCalledTimes(path ? 1 : 0);
  expect(opened).not.toHaveBeenCalled();
});
