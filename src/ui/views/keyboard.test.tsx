import { act, fireEvent, render, screen } from '@testing-library/react-native';
import {
  AccessibilityInfo,
  DeviceEventEmitter,
  type HostInstance,
  Keyboard,
  KeyboardAvoidingView,
  Platform,
  ScrollView,
  StyleSheet,
  Text,
  TextInput,
} from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { BottomSheet } from './BottomSheet';
import { FooterBar } from './FixedFooter';
import { Overlay, OverlayHost } from './Overlay';

const PHONE = {
  frame: { x: 0, y: 0, width: 390, height: 800 },
  insets: { top: 0, right: 0, bottom: 34, left: 0 },
};
const KEYBOARD = { endCoordinates: { screenX: 0, screenY: 500, width: 390, height: 300 } };

const show = (sheet?: React.ReactNode) =>
  render(
    <SafeAreaProvider initialMetrics={PHONE}>
      <OverlayHost>
        <FooterBar>
          <Text>Pay</Text>
        </FooterBar>
        {sheet}
      </OverlayHost>
    </SafeAreaProvider>,
  );

/** Returns the height that the keyboard takes from a view: 0 stands for the screens, 1 for the lowest overlay. */
async function getKeyboardSpace(viewIndex: number) {
  const [frame] = screen.UNSAFE_getAllByType(KeyboardAvoidingView)[viewIndex].children;
  if (typeof frame === 'string') throw new Error('No frame');
  await act(async () =>
    fireEvent(frame, 'layout', { nativeEvent: { layout: PHONE.frame }, persist: () => undefined }),
  );
  return StyleSheet.flatten(frame.props.style).paddingBottom;
}

const emitKeyboardEvent = (event: string) => act(async () => DeviceEventEmitter.emit(event, KEYBOARD));

test.each([
  ['android', 'Did', 300, false],
  // On iPhones, the lists in the screens make room for the keyboard themselves.
  ['ios', 'Will', 0, true],
] as const)(
  "on %s, the open keyboard doesn't cover the text fields of a screen",
  async (system, when, expectedSpace, hasBar) => {
    jest.replaceProperty(Platform, 'OS', system);
    show();
    await getKeyboardSpace(0);
    await emitKeyboardEvent(`keyboard${when}Show`);
    expect(await getKeyboardSpace(0)).toBe(expectedSpace);
    expect(screen.queryByText('Pay') !== null).toBe(hasBar);

    await emitKeyboardEvent(`keyboard${when}Hide`);
    expect(await getKeyboardSpace(0)).toBe(0);
    screen.getByText('Pay');
  },
);

test('on Android, an open sheet moves above the keyboard, and the screen below stays as it is', async () => {
  jest.replaceProperty(Platform, 'OS', 'android');
  show(<BottomSheet title="Coupons">{null}</BottomSheet>);
  await getKeyboardSpace(0);
  await getKeyboardSpace(1);
  await emitKeyboardEvent('keyboardDidShow');
  // The sheet already leaves space at the phone's lower edge, so it moves up by that much less.
  expect([await getKeyboardSpace(0), await getKeyboardSpace(1)]).toEqual([0, 300 - PHONE.insets.bottom]);
});

test("a sheet closes the page's keyboard, and closes itself on VoiceOver's escape gesture", () => {
  const dismiss = jest.spyOn(Keyboard, 'dismiss');
  const close = jest.fn();
  show(
    <BottomSheet title="Coupons" onClose={close} testID="coupons">
      {null}
    </BottomSheet>,
  );
  expect(dismiss).toHaveBeenCalledTimes(1);
  fireEvent(screen.getByTestId('coupons'), 'accessibilityEscape');
  expect(close).toHaveBeenCalledTimes(1);
});

test('an overlay closes its keyboard at once, but not the keyboard of an overlay above it', () => {
  const layers = (...labels: string[]) => (
    <OverlayHost>
      {labels.map((label) => (
        <Overlay key={label} label={label}>
          {null}
        </Overlay>
      ))}
    </OverlayHost>
  );
  const { rerender } = render(layers('Coupons', 'Sign in'));
  const dismiss = jest.spyOn(Keyboard, 'dismiss').mockClear();
  rerender(layers('Sign in'));
  expect(dismiss).not.toHaveBeenCalled();
  rerender(layers());
  expect(dismiss).toHaveBeenCalled();
});

test.each([
  ['stays where it is in a short sheet', 400, []],
  ['is scrolled into view in a long sheet', 700, [[{ y: 120 + 700 + 24 + 40 - 500 }]]],
])('when the keyboard opens on an iPhone, the focused text field %s', async (_what, top, scrolled) => {
  const at = (y: number, height: number) =>
    ({ measureInWindow: (tell) => tell(0, y, 390, height) }) as HostInstance;
  jest.replaceProperty(Platform, 'OS', 'ios');
  jest.spyOn(TextInput.State, 'currentlyFocusedInput').mockReturnValue(at(top, 24));
  show(<BottomSheet title="Address">{null}</BottomSheet>);
  const list = screen.UNSAFE_getByType(ScrollView);
  list.instance.getNativeScrollRef.mockReturnValue(at(200, 300));
  list.instance.scrollTo.mockClear();
  fireEvent.scroll(list, { nativeEvent: { contentOffset: { y: 120 } } });
  await emitKeyboardEvent('keyboardWillShow');
  await emitKeyboardEvent('keyboardDidShow');
  expect(list.instance.scrollTo.mock.calls).toEqual(scrolled);
  // The whole sheet has already moved up for the keyboard, so its list must not do so again.
  expect(list.props.automaticallyAdjustKeyboardInsets).toBeFalsy();
});

test.each([
  ['moves to a sheet when the sheet has opened', null, ['focus']],
  ['stays in the text field that the shopper is filling in', {} as HostInstance, []],
])("a screen reader's focus %s", async (_what, field, expectedEvents) => {
  jest.useFakeTimers();
  jest.spyOn(TextInput.State, 'currentlyFocusedInput').mockReturnValue(field as HostInstance);
  const send = jest.spyOn(AccessibilityInfo, 'sendAccessibilityEvent').mockClear();
  const events = () => send.mock.calls.map(([, event]) => event);
  show(<BottomSheet title="Coupons">{null}</BottomSheet>);
  expect(events()).toEqual([]);
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(events()).toEqual(expectedEvents);
  jest.useRealTimers();
});
