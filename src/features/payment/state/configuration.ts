/** Configuration of the checkout and the payment. It can come from a remote file, so any key may be missing. */
import { createSelector } from 'reselect';
import type { AppConfig } from '@/config/runtime/types';
import { getConfiguration } from '@/services/configuration/configSelectors';
import type { RootState } from '@/shell/store/reducers';

export type CheckoutConfig = Required<Pick<NonNullable<AppConfig['quickCheckoutPage']>, 'common' | 'mobile'>>;

export const getQuickCheckoutReactConfigData = createSelector(
  getConfiguration,
  ({ quickCheckoutPage }): CheckoutConfig => ({ common: {}, mobile: {}, ...quickCheckoutPage }),
);

/** Returns the copyright notice. The configuration contains it as HTML, because the web shop uses it too. */
export const getCopyRight = (state: RootState) =>
  getQuickCheckoutReactConfigData(state).common.copyRight?.replaceAll('&copy;', '©') ?? '';
