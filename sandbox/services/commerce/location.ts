/** Regions of pincodes and positions, and delivery estimates. */
import { type Context, Hono } from 'hono';
import type { PincodeServiceabilityResponse } from '@/features/checkout/state/addresses';
import type { GeoSegmentResponse } from '@/features/location/state/geoSegment';
import type { PinDetails } from '@/features/location/state/pinDetails';
import {
  type City,
  findCity,
  findNearestCity,
  isUnservedPincode,
  REGIONS_BY_FIRST_DIGIT,
  stateOf,
} from '../../business/cities';
import { estimateDelivery } from '../../business/delivery';
import { findProduct } from '../../catalogue';
import { findCartById } from '../../world';
import { type CommerceEnv, sendError } from './http';

/** Returns a region such as "SOUTH". The first digit of a pincode stands for it. */
const getRegion = ([mainPincode]: City) => REGIONS_BY_FIRST_DIGIT[Number(mainPincode[0])];

/** Sends the region of a city. If the pincode isn't known, the response has the one of the city's main post office. */
const sendGeoSegment = (c: Context, city?: City, pincode: string | undefined = city?.[0]) =>
  c.json<GeoSegmentResponse>(
    city
      ? { pincode, city: city[1].toUpperCase(), geosegment: getRegion(city) }
      : { message: 'pincode.conversion.exception' },
  );

/** Sends when an order arrives at the pincode. The checkout sends its cart's ID, and expects another error response. */
const sendDeliveryEstimate = (c: Context<CommerceEnv>, pincode: string) => {
  const city = findCity(pincode);
  const cartId = c.req.query('cartId');
  const isServed = city && !isUnservedPincode(pincode);
  if (cartId && !isServed) {
    return sendError(c, 400, 'ConversionError', 'pincode.conversion.exception');
  }
  if (!city) return sendError(c, 404, 'UnknownPincodeError', 'No such pincode');
  if (!isServed) return sendError(c, 400, 'PincodeNotServiceableError', 'No store delivers there');
  // Remember the pincode, because the delivery charges depend on it.
  const { concept, shopper } = c.var;
  const cart = findCartById(cartId ?? '', concept, shopper);
  if (cart) cart.pincode = pincode;
  const { days, date, exchange } = estimateDelivery(pincode, findProduct(c.req.query('product') ?? ''));
  return c.json<PinDetails & PincodeServiceabilityResponse & GeoSegmentResponse>({
    pincode,
    city: city[1].toUpperCase(),
    geosegment: getRegion(city),
    state: stateOf(city),
    deliveryEstimate: String(days),
    deliveryEstimateMsg: `in ${days} days`,
    deliveryEstimateDateMessage: `Delivery by ${date}`,
    exchangeEnabled: exchange,
  });
};

export const location = new Hono<CommerceEnv>()
  .get('/geosegment/pincode/:pincode', (c) => {
    const { pincode } = c.req.param();
    return sendGeoSegment(c, findCity(pincode), pincode);
  })
  .get('/lat/:latitude/long/:longitude/geosegment', (c) => {
    const { latitude, longitude } = c.req.param();
    return sendGeoSegment(c, findNearestCity(Number(latitude), Number(longitude)));
  })
  .get('/pincode/:pincode', (c) => sendDeliveryEstimate(c, c.req.param('pincode')))
  .get('/cp/pincode/:pincode', (c) => sendDeliveryEstimate(c, c.req.param('pincode')));
