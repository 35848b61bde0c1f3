import { useRoute } from '@react-navigation/native';
import { useState } from 'react';
import { useStore } from 'react-redux';
import type { Store } from 'redux';
import { getRouterData } from '@/services/navigation/routerState';
import type { RootState } from '@/shell/store/reducers';

/** Creates a store that keeps the last state in which the listing in the store belonged to this screen. */
function createScreenStore(store: Store<RootState>, screenKey: string): Store<RootState> {
  const belongsToScreen = (state: RootState) => getRouterData(state).screen === screenKey;
  let screenState = store.getState();
  return {
    ...store,
    getState: () => {
      const currentState = store.getState();
      // A new screen has no listing of its own yet, so it shows the current state of the store.
      if (!belongsToScreen(screenState) || belongsToScreen(currentState)) screenState = currentState;
      return screenState;
    },
  };
}

/**
 * Returns a store for a screen with a listing. All listings share one slice, so a listing that opens on top of this
 * screen replaces its data. This store keeps the data from before, so that the shopper finds the list as they left it.
 */
export function useScreenStore() {
  const { key } = useRoute();
  const store = useStore<RootState>();
  const [screenStore] = useState(() => createScreenStore(store, key));
  return screenStore;
}
