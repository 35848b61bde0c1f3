/** Events that any layer may report to the app-analytics service. What shoppers see and buy: `shopping.ts`. */
import { removeItem } from '../storage';
import { type AnalyticsEventData, type EventKind, KINDS, parametersOf, SEARCH_KINDS } from './kinds';
import { getAppInstanceId, log, withDevice } from './report';
import { LATEST_BANNER } from './shopping';

async function told([, parameters, fixed]: EventKind, data: AnalyticsEventData) {
  const id = await getAppInstanceId();
  const values = parametersOf(data, id);
  return { ...Object.fromEntries(parameters.map((name) => [name, values[name] ?? ''])), ...fixed, id };
}

const send = (kind: EventKind, data: AnalyticsEventData) =>
  log(kind[0] ?? data.eventName ?? '', told(kind, data));

export const newGaEventTracker = (data: AnalyticsEventData, kind: keyof typeof KINDS) =>
  send(KINDS[kind], data);

/** Whoever turns to the search no longer follows the promotion that they tapped last. */
export async function querySuggestionTracker(data: AnalyticsEventData, kind: keyof typeof SEARCH_KINDS) {
  await send(SEARCH_KINDS[kind], data);
  await removeItem(LATEST_BANNER);
}

interface LoginEvent {
  eventAction: string;
  eventLabel: 'checkout' | 'regular';
  /** 1: it went well. 0: it did not. */
  eventValue?: 0 | 1;
}

export const newMobileLoginEventTracker = (data: LoginEvent) =>
  send(['mobileLogin', ['event_action', 'event_label', 'event_value']], data);

export const bottomBarNavTracker = (data: AnalyticsEventData) =>
  send(
    ['bottom_navigation', ['event_action', 'signinStatus'], { event_category: 'Bottom Navigation' }],
    data,
  );

export const trackScreenView = (eventCategory: string) =>
  send(['screenView', ['event_category']], { eventCategory });

export const kvzIdToGaEvent = ({ loyaltyCardNumber = 'kvz_not_available' }: { loyaltyCardNumber?: string }) =>
  log('KVZIdToGAEvent', withDevice({ custom_kvz_id: loyaltyCardNumber }));

/** Unlike the kinds, this sends the record as it is. */
export const pushGaEvent = (record: AnalyticsEventData) => {
  const { eventName = 'CartPage', eventCategory = 'Cart' } = record;
  return log(eventName, withDevice({ ...record, event_category: eventCategory }));
};

export const checkPinCodeServiceabilityTracker = (data: AnalyticsEventData) =>
  pushGaEvent({ eventCategory: 'Pincode Servicability', eventName: 'PincodeServicability', ...data });
