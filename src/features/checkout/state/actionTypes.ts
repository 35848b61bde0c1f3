/** Types of the actions that start a worker. Actions that only change the store are defined with their slices. */
import { createRequestActionTypes } from '@/config/createActionTypes';

export const PINCODE_SERVICEABILITY = createRequestActionTypes('QUICK_CHECKOUT_PINCODE_SERVICEABILITY', [
  'CLEAR',
]);
export const CHECKOUT_ADD_NEW_ADDRESS = createRequestActionTypes('QUICK_CHECKOUT_ADD_NEW_ADDRESS', ['CLEAR']);
export const CHANGE_DELIVERY_MODE = createRequestActionTypes('QUICK_CHECKOUT_CHANGE_DELIVERY_MODE', [
  'CLEAR',
]);

export const ON_BEFORE_QUICK_CHECKOUT_PAGE_LOAD_SAGA = 'ON_BEFORE_QUICK_CHECKOUT_PAGE_LOAD_SAGA';
export const ON_AFTER_QUICK_CHECKOUT_PAGE_LOAD_SAGA = 'ON_AFTER_QUICK_CHECKOUT_PAGE_LOAD_SAGA';
export const RESET_CHECKOUT_PAGE_STATE = 'RESET_CHECKOUT_PAGE_STATE';
export const QUICK_CHECKOUT_SELECT_ADDRESS_START = 'QUICK_CHECKOUT_SELECT_ADDRESS_START';
export const WATCH_GET_DELIVERY_SLOT_REQUEST = 'WATCH_GET_DELIVERY_SLOT_REQUEST';
export const RETRY_DELIVERY_SLOTS = 'QUICK_CHECKOUT_ASK_DELIVERY_SLOTS_AGAIN';
