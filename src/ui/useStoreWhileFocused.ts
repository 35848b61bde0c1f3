import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { useStore } from 'react-redux';
import type { Store } from 'redux';
import type { RootState } from '@/shell/store/reducers';

/**
 * The store for screens that share one place there, like all product pages: while another screen covers this one,
 * it stands still, so that the covered page neither redraws nor acts on what the other one does.
 */
export function useStoreWhileFocused() {
  const store = useStore<RootState>();
  const navigation = useNavigation();
  const [standing] = useState((): Store<RootState> => {
    let last = store.getState();
    return {
      ...store,
      getState: () => {
        if (navigation.isFocused()) last = store.getState();
        return last;
      },
    };
  });
  return standing;
}
