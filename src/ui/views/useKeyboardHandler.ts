import { useEffect, useState } from 'react';
import { Keyboard, type KeyboardEvent } from 'react-native';
import { isIOS } from '@/services/apiUtils';

/** The height of the keyboard while it shows and is to be heeded. */
export function useKeyboardHandler(enabled: boolean) {
  const [keyboardHeight, setKeyboardHeight] = useState<number>();
  useEffect(() => {
    if (!enabled) return;
    const [shows, hides] = isIOS()
      ? (['keyboardWillShow', 'keyboardWillHide'] as const)
      : (['keyboardDidShow', 'keyboardDidHide'] as const);
    const listeners = [
      Keyboard.addListener(shows, ({ endCoordinates }: KeyboardEvent) =>
        setKeyboardHeight(endCoordinates.height),
      ),
      Keyboard.addListener(hides, () => setKeyboardHeight(undefined)),
    ];
    return () => {
      for (const listener of listeners) listener.remove();
    };
  }, [enabled]);
  return enabled ? keyboardHeight : undefined;
}
