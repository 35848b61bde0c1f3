import { put, type SagaGenerator } from 'typed-redux-saga';
import { SIS_PAGE_REQUEST } from '@/config/actionTypes';
import { BUILD_CONCEPT } from '@/config/build';
import { waitForConfiguration } from '@/services/configuration/fetchConfiguration';
import { toApiFailure } from '@/services/http';
import { requestAsShopper } from '@/services/session/shopper';
import { type StartAction, watchAcrossSessions } from '@/services/workers';
import { fetchShopInShopPage } from '../api/shopInShopPage';
import { shopInShopPageFailure, shopInShopPageSuccess } from '../state/shopInShopPage';

function* loadShopInShopPage({ payload }: StartAction<{ sisid: string }>): SagaGenerator<void> {
  try {
    // The videos and product lists of the page read their settings from the configuration.
    yield* waitForConfiguration({ concept: BUILD_CONCEPT });
    const page = yield* requestAsShopper(fetchShopInShopPage, payload);
    yield* put(shopInShopPageSuccess(page));
  } catch (error) {
    yield* put(shopInShopPageFailure(toApiFailure(error)));
  }
}

export const watchShopInShopPage = watchAcrossSessions(SIS_PAGE_REQUEST.START, 'latest', loadShopInShopPage);

/** Names under which the web shop uses this code. */
export { loadShopInShopPage as handleSisPage, watchShopInShopPage as watchSisPage };
