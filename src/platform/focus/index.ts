import { AccessibilityInfo, type HostInstance, TextInput } from 'react-native';

/** Whether a field is being filled in: what comes up by itself would disturb it. */
export const isTyping = () => !!TextInput.State.currentlyFocusedInput();

/** Leads a screen reader to what has come up, unless a field is being filled in. */
export function focusOn(view: HostInstance) {
  if (!isTyping()) AccessibilityInfo.sendAccessibilityEvent(view, 'focus');
}
