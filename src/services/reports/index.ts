/** Functions that report general events to analytics. Those for products and purchases are in `shoppingEvents`. */
import { removeItem } from '../storage';
import {
  type AnalyticsEventData,
  EVENT_DEFINITIONS,
  type EventDefinition,
  SEARCH_EVENT_DEFINITIONS,
  toAnalyticsParameters,
} from './eventDefinitions';
import { addDeviceId, getAppInstanceId, reportEvent } from './reportEvent';
import { LATEST_BANNER_KEY } from './shoppingEvents';

async function createEventParameters(
  [, parameterNames, fixedParameters]: EventDefinition,
  data: AnalyticsEventData,
) {
  const deviceId = await getAppInstanceId();
  const allParameters = toAnalyticsParameters(data, deviceId);
  const parameters = Object.fromEntries(parameterNames.map((name) => [name, allParameters[name] ?? '']));
  return { ...parameters, ...fixedParameters, id: deviceId };
}

const reportDefinedEvent = (definition: EventDefinition, data: AnalyticsEventData) => {
  const [fixedName] = definition;
  const name = fixedName ?? data.eventName ?? '';
  return reportEvent(name, createEventParameters(definition, data));
};

/** Reports an event with those fields of `data` that belong to the event's definition. */
export const newGaEventTracker = (data: AnalyticsEventData, event: keyof typeof EVENT_DEFINITIONS) =>
  reportDefinedEvent(EVENT_DEFINITIONS[event], data);

/**
 * Reports a step of a search. Also forgets the banner that the shopper tapped last, because what they buy after a
 * search isn't the banner's success.
 */
export async function querySuggestionTracker(
  data: AnalyticsEventData,
  event: keyof typeof SEARCH_EVENT_DEFINITIONS,
) {
  await reportDefinedEvent(SEARCH_EVENT_DEFINITIONS[event], data);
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

/** Reports an event with all fields of the record. */
export const pushGaEvent = (record: AnalyticsEventData) => {
  const { eventName = 'CartPage', eventCategory = 'Cart' } = record;
  return reportEvent(eventName, addDeviceId({ ...record, event_category: eventCategory }));
};

export const checkPinCodeServiceabilityTracker = (data: AnalyticsEventData) =>
  pushGaEvent({ eventCategory: 'Pincode Servicability', eventName: 'PincodeServicability', ...data });
