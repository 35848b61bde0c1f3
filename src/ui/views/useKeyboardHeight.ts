import { useEffect, useState } from 'react';
import { Keyboard, type KeyboardEvent } from 'react-native';
import { isIOS } from '@/services/apiUtils';

/** Returns the height of the open keyboard, or undefined if it is closed or `enabled` is false. */
export function useKeyboardHeight(enabled: boolean) {
  const [keyboardHeight, setKeyboardHeight] = useState<number>();
  useEffect(() => {
    if (!enabled) return;
    const [showEvent, hideEvent] = isIOS()
      ? (['keyboardWillShow', 'keyboardWillHide'] as const)
      : (['keyboardDidShow', 'keyboardDidHide'] as const);
    const listeners = [
      Keyboard.addListener(showEvent, ({ endCoordinates }: KeyboardEvent) =>
        setKeyboardHeight(endCoordinates.height),
      ),
      Keyboard.addListener(hideEvent, () => setKeyboardHeight(undefined)),
    ];
    return () => {
      for (const listener of listeners) listener.remove();
    };
  }, [enabled]);
  return enabled ? keyboardHeight : undefined;
}

/** Names under which the web shop uses this code. */
export { useKeyboardHeight as useKeyboardHandler };
