/** Tells the app-analytics service what the shopper does. Nobody waits for it, and a lost event is nobody's concern. */
import { logEvent } from '@/platform/firebase';
import { getLoyaltyMemberId } from './commonUtils/shopper';
import { getDeviceId } from './commonUtils/visitor';
import { removeItem } from './keyValueStorage';

export interface AnalyticsEventData {
  eventName?: string;
  eventCategory?: string;
  eventAction?: string;
  eventLabel?: string;
  eventValue?: number;
  productQuantity?: number;
  signinStatus?: string;
}

async function log(name: string, parameters: (id: string) => object) {
  try {
    const [id, kvzID] = await Promise.all([getDeviceId(), getLoyaltyMemberId()]);
    logEvent(name, { ...parameters(id), id, kvzID });
  } catch (error) {
    console.error(`The event ${name} was not logged:`, error instanceof Error ? error.name : 'failed');
  }
}

const parametersOf = (data: AnalyticsEventData, id: string) => ({
  clientID: id,
  event_category: data.eventCategory,
  event_action: data.eventAction,
  event_label: data.eventLabel,
  event_value: data.eventValue,
  productQuantity: data.productQuantity,
  signinStatus: data.signinStatus,
});
type Parameter = keyof ReturnType<typeof parametersOf>;

/** The event's name, null where the caller gives it, and its parameters. */
const KINDS = {
  basketClicked: ['basketClicked', 'clientID', 'event_category', 'productQuantity', 'signinStatus'],
  favIconClicked: ['favIconClicked', 'clientID', 'event_category', 'signinStatus', 'event_action'],
  PDP_header: ['PDP_header', 'event_category', 'event_action', 'event_label'],
  SubscriptionItemAddedToBasket: [null, 'event_category', 'event_action', 'event_label'],
  notification_icon_clicked: [null, 'event_category', 'event_action'],
  uberHomePageEvent: ['uberHomepage', 'event_category', 'event_action', 'event_label', 'event_value'],
} as const satisfies Readonly<Record<string, readonly [string | null, ...Parameter[]]>>;

export function newGaEventTracker(data: AnalyticsEventData, kind: keyof typeof KINDS) {
  const [name, ...parameters] = KINDS[kind];
  return log(name ?? data.eventName ?? '', (id) => {
    const values = parametersOf(data, id);
    return Object.fromEntries(parameters.map((parameter) => [parameter, values[parameter] ?? '']));
  });
}

export const bottomBarNavTracker = ({ eventAction = '', signinStatus }: AnalyticsEventData) =>
  log('bottom_navigation', () => ({
    event_action: eventAction,
    event_category: 'Bottom Navigation',
    signinStatus,
  }));

const SEARCH_STEPS = { searchIconClick: 'Search page opened' } as const;

/** Whoever turns to the search no longer follows the promotion that they tapped last. */
export async function querySuggestionTracker(
  { eventLabel = '' }: AnalyticsEventData,
  kind: keyof typeof SEARCH_STEPS,
) {
  await log('searchQuerySuggestion', () => ({ event_action: SEARCH_STEPS[kind], event_label: eventLabel }));
  await removeItem('latest_banner_clicked');
}

interface LoginEvent {
  eventAction: string;
  eventLabel: 'checkout' | 'regular';
  /** 1: it went well. 0: it did not. */
  eventValue?: 0 | 1;
}

export const newMobileLoginEventTracker = ({ eventAction, eventLabel, eventValue }: LoginEvent) =>
  log('mobileLogin', () => ({
    event_action: eventAction,
    event_label: eventLabel,
    event_value: eventValue ?? '',
  }));

export const kvzIdToGaEvent = ({ loyaltyCardNumber = 'kvz_not_available' }: { loyaltyCardNumber?: string }) =>
  log('KVZIdToGAEvent', () => ({ custom_kvz_id: loyaltyCardNumber }));
