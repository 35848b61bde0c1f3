import { useRoute } from '@react-navigation/native';
import { useState } from 'react';
import { useStore } from 'react-redux';
import type { Store } from 'redux';
import { getListingRoute } from '@/services/navigation/routerState';
import type { RootState } from '@/shell/store/reducers';

/**
 * Creates a store for a screen with a listing. The app's store holds only one listing, that of the screen opened last. So
 * this store keeps the last state that contained the screen's own listing.
 */
function createStoreWithOwnListing(store: Store<RootState>, screenKey: string): Store<RootState> {
  const hasOwnListing = (state: RootState) => getListingRoute(state).screen === screenKey;
  let lastState = store.getState();
  return {
    ...store,
    getState: () => {
      const currentState = store.getState();
      // A new screen has no listing of its own yet, so it shows the current state of the app's store.
      const isListingReplaced = hasOwnListing(lastState) && !hasOwnListing(currentState);
      if (!isListingReplaced) lastState = currentState;
      return lastState;
    },
  };
}

/**
 * Returns a store for a screen with a listing. All listings share one slice, so a listing that opens on top of this
 * screen replaces its data. This store keeps the data from before, so that the shopper finds the list as they left it.
 */
export function useStoreWithOwnListing() {
  const { key } = useRoute();
  const store = useStore<RootState>();
  const [storeWithOwnListing] = useState(() => createStoreWithOwnListing(store, key));
  return storeWithOwnListing;
}
