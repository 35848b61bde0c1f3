import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { useStore } from 'react-redux';
import type { Store } from 'redux';
import type { RootState } from '@/shell/store/reducers';

/**
 * Returns a store whose state doesn't change while another screen covers this one. Screens of the same kind, such as
 * product pages, share one slice. Without this, a covered page would render and react to the data of the page above.
 */
export function useStorePausedWhileCovered() {
  const store = useStore<RootState>();
  const navigation = useNavigation();
  const [pausedStore] = useState((): Store<RootState> => {
    let lastState = store.getState();
    return {
      ...store,
      getState: () => {
        if (navigation.isFocused()) lastState = store.getState();
        return lastState;
      },
    };
  });
  return pausedStore;
}
