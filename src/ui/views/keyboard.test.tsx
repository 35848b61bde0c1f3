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

const renderScreen = (sheet?: React.ReactNode) =>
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

const SCREEN_INDEX = 0;
const SHEET_INDEX = 1;

/** Returns the space that a screen or a sheet leaves for the keyboard. */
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
  // On iPhones, the lists in the screens leave space for the keyboard themselves.
  ['ios', 'Will', 0, true],
] as const)(
  "on %s, the open keyboard doesn't cover the text fields of a screen",
  async (system, eventTime, expectedSpace, isFooterShown) => {
    jest.replaceProperty(Platform, 'OS', system);
    renderScreen();
    await getKeyboardSpace(SCREEN_INDEX);
    await emitKeyboardEvent(`keyboard${eventTime}Show`);
    expect(await getKeyboardSpace(SCREEN_INDEX)).toBe(expectedSpace);
    expect(screen.queryByText('Pay') !== null).toBe(isFooterShown);

    await emitKeyboardEvent(`keyboard${eventTime}Hide`);
    expect(await getKeyboardSpace(SCREEN_INDEX)).toBe(0);
    screen.getByText('Pay');
  },
);

test('on Android, an open sheet moves above the keyboard, and the screen below stays as it is', async () => {
  jest.replaceProperty(Platform, 'OS', 'android');
  renderScreen(<BottomSheet title="Coupons">{null}</BottomSheet>);
  await getKeyboardSpace(SCREEN_INDEX);
  await getKeyboardSpace(SHEET_INDEX);
  await emitKeyboardEvent('keyboardDidShow');
  // The sheet already leaves space at the phone's lower edge, so it moves up by that much less.
  expect([await getKeyboardSpace(SCREEN_INDEX), await getKeyboardSpace(SHEET_INDEX)]).toEqual([
    0,
    300 - PHONE.insets.bottom,
  ]);
});

test("when a sheet opens, the keyboard closes, and VoiceOver's escape gesture closes the sheet", () => {
  const dismiss = jest.spyOn(Keyboard, 'dismiss');
  const close = jest.fn();
  renderScreen(
    <BottomSheet title="Coupons" onClose={close} testID="coupons">
      {null}
    </BottomSheet>,
  );
  expect(dismiss).toHaveBeenCalledTimes(1);
  fireEvent(screen.getByTestId('coupons'), 'accessibilityEscape');
  expect(close).toHaveBeenCalledTimes(1);
});

test('when an overlay closes, the keyboard closes at once, unless another overlay is above it', () => {
  const createOverlays = (...labels: string[]) => (
    <OverlayHost>
      {labels.map((label) => (
        <Overlay key={label} label={label}>
          {null}
        </Overlay>
      ))}
    </OverlayHost>
  );
  const { rerender } = render(createOverlays('Coupons', 'Sign in'));
  const dismiss = jest.spyOn(Keyboard, 'dismiss').mockClear();
  rerender(createOverlays('Sign in'));
  expect(dismiss).not.toHaveBeenCalled();
  rerender(createOverlays());
  expect(dismiss).toHaveBeenCalled();
});

test.each([
  ['stays where it is in a short sheet', 400, []],
  ['is scrolled into view in a long sheet', 700, [[{ y: 120 + 700 + 24 + 40 - 500 }]]],
])('when the keyboard opens on an iPhone, the focused text field %s', async (_, fieldTop, scrollCalls) => {
  const createView = (top: number, height: number) =>
    ({ measureInWindow: (onMeasured) => onMeasured(0, top, 390, height) }) as HostInstance;
  jest.replaceProperty(Platform, 'OS', 'ios');
  jest.spyOn(TextInput.State, 'currentlyFocusedInput').mockReturnValue(createView(fieldTop, 24));
  renderScreen(<BottomSheet title="Address">{null}</BottomSheet>);
  const list = screen.UNSAFE_getByType(ScrollView);
  list.instance.getNativeScrollRef.mockReturnValue(createView(200, 300));
  list.instance.scrollTo.mockClear();
  fireEvent.scroll(list, { nativeEvent: { contentOffset: { y: 120 } } });
  await emitKeyboardEvent('keyboardWillShow');
  await emitKeyboardEvent('keyboardDidShow');
  expect(list.instance.scrollTo.mock.calls).toEqual(scrollCalls);
  // The whole sheet has already moved up for the keyboard, so its list must not do so again.
  expect(list.props.automaticallyAdjustKeyboardInsets).toBeFalsy();
});

test.each([
  ['moves to a sheet when the sheet has opened', null, ['focus']],
  ['stays in the text field that the shopper is filling in', {} as HostInstance, []],
])("a screen reader's focus %s", async (_, field, expectedEvents) => {
  jest.useFakeTimers();
  jest.spyOn(TextInput.State, 'currentlyFocusedInput').mockReturnValue(field as HostInstance);
  const sendEvent = jest.spyOn(AccessibilityInfo, 'sendAccessibilityEvent').mockClear();
  const getSentEvents = () => sendEvent.mock.calls.map(([, event]) => event);
  renderScreen(<BottomSheet title="Coupons">{null}</BottomSheet>);
  expect(getSentEvents()).toEqual([]);
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(getSentEvents()).toEqual(expectedEvents);
  jest.useRealTimers();
});
