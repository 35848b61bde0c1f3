import { useRoute } from '@react-navigation/native';
import { useState } from 'react';
import { useStore } from 'react-redux';
import type { Store } from 'redux';
import { getRouterData } from '@/services/navigation/routerState';
import type { RootState } from '@/shell/store/reducers';

function ownStore(store: Store<RootState>, screen: string): Store<RootState> {
  let own = store.getState();
  return {
    ...store,
    getState: () => {
      const now = store.getState();
      const wasItsOwn = getRouterData(own).screen === screen;
      if (!wasItsOwn || getRouterData(now).screen === screen) own = now;
      return own;
    },
  };
}

/**
 * The store as this screen has it. All listings share one place there: a screen whose listing had to make room for
 * another's goes on with the state as it last was, so that the shopper comes back to the list as they left it.
 */
export function useScreenStore() {
  const { key } = useRoute();
  const store = useStore<RootState>();
  const [own] = useState(() => ownStore(store, key));
  return own;
}
