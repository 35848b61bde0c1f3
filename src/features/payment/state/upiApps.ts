/** UPI apps that the shopper can pay with: those that the configuration lists and the phone has installed. */
import { createSelector } from 'reselect';
import type { RootState } from '@/shell/store/reducers';
import type { PaymentOptionEntry } from './paymentDetails';
import { getUpiPaymentOptionsSelector } from './selectors';
import type { IntentApp, UpiApp } from './upi';

export interface UpiOption extends PaymentOptionEntry {
  /** Undefined for the last option, where the shopper types a UPI ID instead. */
  app?: IntentApp;
}

/** Number of installed apps to offer if the configuration knows none of them. */
const MAX_UNKNOWN_APPS = 5;

const getAppName = (app: UpiApp) => (typeof app === 'string' ? app : app.title || app.name || '');
const normalizeAppName = (name: string) => name.toLowerCase().replace(/\s/g, '');

const toIntentApp = (app: UpiApp, displayName = getAppName(app)): IntentApp =>
  typeof app === 'string'
    ? { name: displayName, intentApp: displayName.toLowerCase() }
    : { name: displayName, packageName: app.value, title: app.title, image: app.image };

const OTHERS_KEY = 'Others';

/** Returns the configured apps that are installed. The phone may report an app by its configured key or its name. */
function findInstalledOptions(
  configuredApps: readonly PaymentOptionEntry[],
  installedApps: readonly UpiApp[],
): UpiOption[] {
  const appsByName = new Map(installedApps.map((app) => [normalizeAppName(getAppName(app)), app]));
  return configuredApps.flatMap(({ key, value }) => {
    const app = appsByName.get(normalizeAppName(key)) ?? appsByName.get(normalizeAppName(value));
    return app ? [{ key, value, app: toIntentApp(app) }] : [];
  });
}

function createUnknownAppOption(app: UpiApp, index: number): UpiOption {
  const displayName = getAppName(app) || `App ${index + 1}`;
  return { key: displayName, value: displayName, app: toIntentApp(app, displayName) };
}

/**
 * Returns the installed apps that the configuration lists, or a few of the installed apps if it lists none of them. The
 * option "Others" comes last. The shopper types their UPI ID there.
 */
export const getAvailableUPIOptionsSelector = createSelector(
  [
    getUpiPaymentOptionsSelector,
    ({ fetchUpiIntentAppsReducer }: RootState) => fetchUpiIntentAppsReducer.data,
  ],
  (configuredOptions, installedApps): UpiOption[] => {
    const configuredApps = configuredOptions.filter(({ key }) => key !== OTHERS_KEY);
    const othersOption = configuredOptions.find(({ key }) => key === OTHERS_KEY);
    const options = findInstalledOptions(configuredApps, installedApps);
    if (configuredApps.length > 0 && options.length === 0) {
      options.push(...installedApps.slice(0, MAX_UNKNOWN_APPS).map(createUnknownAppOption));
    }
    if (othersOption) options.push({ key: othersOption.key, value: othersOption.value });
    return options;
  },
);
