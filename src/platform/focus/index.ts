/** Leads a screen reader to what has come up, unless a field is being filled in. */
import { AccessibilityInfo, type HostInstance, TextInput } from 'react-native';

export function focusOn(view: HostInstance) {
  if (!TextInput.State.currentlyFocusedInput()) AccessibilityInfo.sendAccessibilityEvent(view, 'focus');
}
