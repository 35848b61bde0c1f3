import { AccessibilityInfo, type HostInstance, TextInput } from 'react-native';

/** Returns whether the shopper is typing in a text field. Don't open dialogs or tooltips then. */
export const isTyping = () => !!TextInput.State.currentlyFocusedInput();

/** Moves the focus of a screen reader to a view that has just appeared, unless the shopper is typing. */
export function focusOn(view: HostInstance) {
  if (!isTyping()) AccessibilityInfo.sendAccessibilityEvent(view, 'focus');
}
