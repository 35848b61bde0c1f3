import { useEffect, useState } from 'react';
import { AppState } from 'react-native';

/** False while the shopper has put the app away; a moment behind a system dialog does not count. */
export function useAppActive() {
  const [isActive, setActive] = useState(AppState.currentState !== 'background');
  useEffect(() => {
    const listener = AppState.addEventListener('change', (state) => {
      if (state !== 'inactive') setActive(state === 'active');
    });
    return () => listener.remove();
  }, []);
  return isActive;
}
