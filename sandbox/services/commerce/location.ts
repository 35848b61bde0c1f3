/** Handles the requests for the region of a pincode or GPS position, and for delivery estimates. */
import { type Context, Hono } from 'hono';
import type { PincodeServiceabilityResponse } from '@/features/checkout/state/addresses';
import type { GeoSegmentResponse } from '@/features/location/state/deliveryLocation';
import type { PinDetails } from '@/features/location/state/pinDetails';
import {
  type City,
  findCity,
  findNearestCity,
  getIndianState,
  isUnservedPincode,
  REGIONS_BY_FIRST_DIGIT,
} from '../../business/cities';
import { estimateDelivery } from '../../business/delivery';
import { findProduct } from '../../catalogue';
import { findCartById } from '../../sandboxData';
import { type CommerceEnv, sendError } from './http';

/** Returns the region of a city, such as "SOUTH". The first digit of the city's pincodes determines the region. */
function getRegion([mainPincode]: City) {
  const [firstDigit] = mainPincode;
  return REGIONS_BY_FIRST_DIGIT[Number(firstDigit)];
}

/**
 * Sends a city's name and region, and the requested pincode. If the request has no pincode, sends the pincode of the
 * city's main post office instead.
 */
function sendRegion(c: Context, city?: City, requestedPincode?: string) {
  if (!city) return c.json<GeoSegmentResponse>({ message: 'pincode.conversion.exception' });
  const [mainPincode, cityName] = city;
  return c.json<GeoSegmentResponse>({
    pincode: requestedPincode ?? mainPincode,
    city: cityName.toUpperCase(),
    geosegment: getRegion(city),
  });
}

/**
 * Sends the date on which an order would arrive at the pincode, or an error if no shop delivers there. If the request
 * names a cart, the cart gets this pincode.
 */
const updatePincodeAndSendEstimate = (c: Context<CommerceEnv>, pincode: string) => {
  const city = findCity(pincode);
  const cartId = c.req.query('cartId');
  const isServed = city && !isUnservedPincode(pincode);
  // The checkout expects the same error for all pincodes to which no shop delivers, even if they don't exist. Only the
  // checkout sends the ID of a cart.
  const isFromCheckout = Boolean(cartId);
  if (isFromCheckout && !isServed) {
    return sendError(c, 400, 'ConversionError', 'pincode.conversion.exception');
  }
  if (!city) return sendError(c, 404, 'UnknownPincodeError', 'No such pincode');
  if (!isServed) return sendError(c, 400, 'PincodeNotServiceableError', 'No store delivers there');
  // The delivery charges depend on the cart's pincode.
  const { concept, shopper } = c.var;
  const cart = findCartById(cartId ?? '', concept, shopper);
  if (cart) cart.pincode = pincode;
  const [, cityName] = city;
  const { days, date, canExchange } = estimateDelivery(pincode, findProduct(c.req.query('product') ?? ''));
  return c.json<PinDetails & PincodeServiceabilityResponse & GeoSegmentResponse>({
    pincode,
    city: cityName.toUpperCase(),
    geosegment: getRegion(city),
    state: getIndianState(city),
    deliveryEstimate: String(days),
    deliveryEstimateMsg: `in ${days} days`,
    deliveryEstimateDateMessage: `Delivery by ${date}`,
    exchangeEnabled: canExchange,
  });
};

export const location = new Hono<CommerceEnv>()
  .get('/geosegment/pincode/:pincode', (c) => {
    const { pincode } = c.req.param();
    return sendRegion(c, findCity(pincode), pincode);
  })
  .get('/lat/:latitude/long/:longitude/geosegment', (c) => {
    const { latitude, longitude } = c.req.param();
    return sendRegion(c, findNearestCity(Number(latitude), Number(longitude)));
  })
  .get('/pincode/:pincode', (c) => updatePincodeAndSendEstimate(c, c.req.param('pincode')))
  .get('/cp/pincode/:pincode', (c) => updatePincodeAndSendEstimate(c, c.req.param('pincode')));
