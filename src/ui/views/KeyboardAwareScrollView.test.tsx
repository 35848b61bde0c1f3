import { act, render, screen } from '@testing-library/react-native';
import { DeviceEventEmitter, Platform, StyleSheet } from 'react-native';
import { KeyboardAwareScrollView } from './KeyboardAwareScrollView';

const getSpaceForKeyboard = () => {
  const { style, contentContainerStyle } = screen.getByTestId('keyboard_aware_scroll_view').props;
  return [StyleSheet.flatten(contentContainerStyle)?.paddingBottom, StyleSheet.flatten(style)?.marginBottom];
};

test.each([
  ['ios', 'keyboardWillShow', 'keyboardWillHide'],
  ['android', 'keyboardDidShow', 'keyboardDidHide'],
] as const)(
  'on %s, the content gets more space while the keyboard is open, unless this is disabled',
  (system, showEvent, hideEvent) => {
    jest.replaceProperty(Platform, 'OS', system);
    render(<KeyboardAwareScrollView />);
    act(() => DeviceEventEmitter.emit(showEvent, { endCoordinates: { height: 300 } }));
    expect(getSpaceForKeyboard()).toEqual([350, 16]);
    screen.rerender(<KeyboardAwareScrollView enableKeyboardHandling={false} />);
    expect(getSpaceForKeyboard()).toEqual([undefined, undefined]);
    screen.rerender(<KeyboardAwareScrollView />);
    act(() => DeviceEventEmitter.emit(hideEvent, {}));
    expect(getSpaceForKeyboard()).toEqual([8, undefined]);
  },
);
