/** Functions that report general events to analytics. Those for products and purchases are in `shoppingEvents`. */
import { removeItem } from '../storage';
import {
  type AnalyticsEventData,
  EVENT_DEFINITIONS,
  type EventDefinition,
  SEARCH_EVENT_DEFINITIONS,
  toAnalyticsParameters,
} from './eventKinds';
import { addDeviceId, getAppInstanceId, reportEvent } from './reportEvent';
import { LATEST_BANNER_KEY } from './shoppingEvents';

async function createEventParameters(
  [, parameterNames, fixedParameters]: EventDefinition,
  data: AnalyticsEventData,
) {
  const id = await getAppInstanceId();
  const values = toAnalyticsParameters(data, id);
  const parameters = Object.fromEntries(parameterNames.map((name) => [name, values[name] ?? '']));
  return { ...parameters, ...fixedParameters, id };
}

const reportDefinedEvent = (kind: EventDefinition, data: AnalyticsEventData) => {
  const [fixedName] = kind;
  return reportEvent(fixedName ?? data.eventName ?? '', createEventParameters(kind, data));
};

/** Reports an event. Its kind decides which fields of `data` are sent. */
export const newGaEventTracker = (data: AnalyticsEventData, kind: keyof typeof EVENT_DEFINITIONS) =>
  reportDefinedEvent(EVENT_DEFINITIONS[kind], data);

/**
 * Reports a step of a search. Purchases after a search no longer count for the banner that the shopper tapped before.
 */
export async function querySuggestionTracker(
  data: AnalyticsEventData,
  kind: keyof typeof SEARCH_EVENT_DEFINITIONS,
) {
  await reportDefinedEvent(SEARCH_EVENT_DEFINITIONS[kind], data);
  await removeItem(LATEST_BANNER_KEY);
}

interface LoginEvent {
  eventAction: string;
  eventLabel: 'checkout' | 'regular';
  /** 1 if the sign-in succeeded, 0 if it failed. */
  eventValue?: 0 | 1;
}

export const newMobileLoginEventTracker = (data: LoginEvent) =>
  reportDefinedEvent(['mobileLogin', ['event_action', 'event_label', 'event_value']], data);

export const bottomBarNavTracker = (data: AnalyticsEventData) =>
  reportDefinedEvent(
    ['bottom_navigation', ['event_action', 'signinStatus'], { event_category: 'Bottom Navigation' }],
    data,
  );

export const trackScreenView = (eventCategory: string) =>
  reportDefinedEvent(['screenView', ['event_category']], { eventCategory });

export const kvzIdToGaEvent = ({ loyaltyCardNumber = 'kvz_not_available' }: { loyaltyCardNumber?: string }) =>
  reportEvent('KVZIdToGAEvent', addDeviceId({ custom_kvz_id: loyaltyCardNumber }));

/** Reports an event with all fields of the record, unlike `newGaEventTracker`. */
export const pushGaEvent = (record: AnalyticsEventData) => {
  const { eventName = 'CartPage', eventCategory = 'Cart' } = record;
  return reportEvent(eventName, addDeviceId({ ...record, event_category: eventCategory }));
};

export const checkPinCodeServiceabilityTracker = (data: AnalyticsEventData) =>
  pushGaEvent({ eventCategory: 'Pincode Servicability', eventName: 'PincodeServicability', ...data });
