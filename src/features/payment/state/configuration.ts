/** The runtime configuration's keys for checkout and payment. A remote file may lack any of them. */
import { createSelector } from 'reselect';
import type { AppConfig } from '@/config/runtime/types';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';

export type CheckoutConfig = Required<Pick<NonNullable<AppConfig['quickCheckoutPage']>, 'common' | 'mobile'>>;

export const getQuickCheckoutReactConfigData = createSelector(
  getReactConfigStateSelector,
  ({ quickCheckoutPage }): CheckoutConfig => ({ common: {}, mobile: {}, ...quickCheckoutPage }),
);
