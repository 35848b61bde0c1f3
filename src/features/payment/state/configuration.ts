/** The runtime configuration's keys for checkout and payment. A remote file may lack any of them. */
import { createSelector } from 'reselect';
import type { AppConfig } from '@/config/runtime/types';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import type { RootState } from '@/shell/store/reducers';

export type CheckoutConfig = Required<Pick<NonNullable<AppConfig['quickCheckoutPage']>, 'common' | 'mobile'>>;

export const getQuickCheckoutReactConfigData = createSelector(
  getReactConfigStateSelector,
  ({ quickCheckoutPage }): CheckoutConfig => ({ common: {}, mobile: {}, ...quickCheckoutPage }),
);

/** The web shop's pages have it with its signs written out. */
export const getCopyRight = (state: RootState) =>
  getQuickCheckoutReactConfigData(state).common.copyRight?.replaceAll('&copy;', '©') ?? '';
