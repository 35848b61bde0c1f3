/** Functions that report general events to analytics. Those for products and purchases are in `shoppingEvents`. */
import { removeStoredValue } from '../storage';
import {
  type AnalyticsEventData,
  EVENT_DEFINITIONS,
  type EventDefinition,
  SEARCH_EVENT_DEFINITIONS,
  toAnalyticsParameters,
} from './eventDefinitions';
import { addDeviceId, getStableDeviceId, reportEvent } from './reportEvent';
import { LATEST_BANNER_KEY } from './shoppingEvents';

async function createEventParameters(
  [, parameterNames, fixedParameters]: EventDefinition,
  data: AnalyticsEventData,
) {
  const deviceId = await getStableDeviceId();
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
export const reportAnalyticsEvent = (data: AnalyticsEventData, event: keyof typeof EVENT_DEFINITIONS) =>
  reportDefinedEvent(EVENT_DEFINITIONS[event], data);

/**
 * Reports a step of a search. Also forgets the banner that the shopper tapped last, because what they buy after a
 * search isn't the banner's success.
 */
export async function reportSearchStep(
  data: AnalyticsEventData,
  event: keyof typeof SEARCH_EVENT_DEFINITIONS,
) {
  await reportDefinedEvent(SEARCH_EVENT_DEFINITIONS[event], data);
  await removeStoredValue(LATEST_BANNER_KEY);
}

interface SignInEvent {
  eventAction: string;
  eventLabel: 'checkout' | 'regular';
  /** 1 if the sign-in succeeded, 0 if it failed. */
  eventValue?: 0 | 1;
}

export const reportSignInEvent = (data: SignInEvent) =>
  reportDefinedEvent(['mobileLogin', ['event_action', 'event_label', 'event_value']], data);

export const reportFooterTap = (data: AnalyticsEventData) =>
  reportDefinedEvent(
    ['bottom_navigation', ['event_action', 'signinStatus'], { event_category: 'Bottom Navigation' }],
    data,
  );

export const trackScreenView = (eventCategory: string) =>
  reportDefinedEvent(['screenView', ['event_category']], { eventCategory });

export const reportLoyaltyCardNumber = ({
  loyaltyCardNumber = 'kvz_not_available',
}: {
  loyaltyCardNumber?: string;
}) => reportEvent('KVZIdToGAEvent', addDeviceId({ custom_kvz_id: loyaltyCardNumber }));

/** Reports an event with all fields of the record. */
export const reportCustomEvent = (record: AnalyticsEventData) => {
  const { eventName = 'CartPage', eventCategory = 'Cart' } = record;
  return reportEvent(eventName, addDeviceId({ ...record, event_category: eventCategory }));
};

export const reportPincodeEvent = (data: AnalyticsEventData) =>
  reportCustomEvent({ eventCategory: 'Pincode Servicability', eventName: 'PincodeServicability', ...data });

/** Names under which the web shop uses this code. */
export {
  reportAnalyticsEvent as newGaEventTracker,
  reportCustomEvent as pushGaEvent,
  reportFooterTap as bottomBarNavTracker,
  reportLoyaltyCardNumber as kvzIdToGaEvent,
  reportPincodeEvent as checkPinCodeServiceabilityTracker,
  reportSearchStep as querySuggestionTracker,
  reportSignInEvent as newMobileLoginEventTracker,
};
