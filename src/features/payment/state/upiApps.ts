/** The UPI apps that the shopper can pay with: those of the configuration that are on this phone. */
import { createSelector } from 'reselect';
import type { RootState } from '@/shell/store/reducers';
import type { PaymentOptionEntry } from './paymentDetails';
import { getUpiPaymentOptionsSelector } from './selectors';
import type { IntentApp, UpiApp } from './upi';

export interface UpiOption extends PaymentOptionEntry {
  /** Without one the shopper types a UPI ID. */
  app?: IntentApp;
}

/** When the configuration knows none of the phone's apps. */
const MOST_UNKNOWN = 5;

const nameOf = (app: UpiApp) => (typeof app === 'string' ? app : app.title || app.name || '');
const normalizeAppName = (name: string) => name.toLowerCase().replace(/\s/g, '');

const intentAppOf = (app: UpiApp, name = nameOf(app)): IntentApp =>
  typeof app === 'string'
    ? { name, intentApp: name.toLowerCase() }
    : { name, packageName: app.value, title: app.title, image: app.image };

export const getAvailableUPIOptionsSelector = createSelector(
  [
    getUpiPaymentOptionsSelector,
    ({ fetchUpiIntentAppsReducer }: RootState) => fetchUpiIntentAppsReducer.data,
  ],
  (configured, installed): UpiOption[] => {
    const byName = new Map(installed.map((app) => [normalizeAppName(nameOf(app)), app]));
    const known = configured.filter(({ key }) => key !== 'Others');
    const offered = known.flatMap(({ key, value }) => {
      const app = byName.get(normalizeAppName(key)) ?? byName.get(normalizeAppName(value));
      return app ? [{ key, value, app: intentAppOf(app) }] : [];
    });
    const unknown = known.length > 0 && !offered.length ? installed.slice(0, MOST_UNKNOWN) : [];
    const others = configured.find(({ key }) => key === 'Others');
    return [
      ...offered,
      ...unknown.map((app, at) => {
        const name = nameOf(app) || `App ${at + 1}`;
        return { key: name, value: name, app: intentAppOf(app, name) };
      }),
      ...(others ? [{ key: others.key, value: others.value }] : []),
    ];
  },
);
