/** Where a shopper is, and how long an order takes there. */
import { type Context, Hono } from 'hono';
import type { PincodeServiceabilityResponse } from '@/features/checkout/state/addresses';
import type { GeoSegmentResponse } from '@/features/location/state/geoSegment';
import type { PinDetails } from '@/features/location/state/pinDetails';
import { deliveryTo } from '../../business/delivery';
import { type City, cityAt, cityOf, isTooFar, REGIONS, stateOf } from '../../business/places';
import { findProduct } from '../../catalogue';
import { cartNamed } from '../../world';
import { type CommerceEnv, sendError } from './http';

const getRegion = ([office]: City) => REGIONS[Number(office[0])];

const sendGeoSegment = (c: Context, city?: City, pincode: string | undefined = city?.[0]) =>
  c.json<GeoSegmentResponse>(
    city
      ? { pincode, city: city[1].toUpperCase(), geosegment: getRegion(city) }
      : { message: 'pincode.conversion.exception' },
  );

const sendDeliveryEstimate = (c: Context<CommerceEnv>, pincode: string) => {
  const city = cityOf(pincode);
  const cartId = c.req.query('cartId');
  if (cartId && (!city || isTooFar(pincode))) {
    return sendError(c, 400, 'ConversionError', 'pincode.conversion.exception');
  }
  if (!city) return sendError(c, 404, 'UnknownPincodeError', 'No such pincode');
  if (isTooFar(pincode)) return sendError(c, 400, 'PincodeNotServiceableError', 'No store delivers there');
  // What bringing a basket costs depends on where it goes.
  const { concept, shopper } = c.var;
  const cart = cartNamed(cartId ?? '', concept, shopper);
  if (cart) cart.pincode = pincode;
  const { days, date, exchange } = deliveryTo(pincode, findProduct(c.req.query('product') ?? ''));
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
    return sendGeoSegment(c, cityOf(pincode), pincode);
  })
  .get('/lat/:latitude/long/:longitude/geosegment', (c) => {
    const { latitude, longitude } = c.req.param();
    return sendGeoSegment(c, cityAt(Number(latitude), Number(longitude)));
  })
  .get('/pincode/:pincode', (c) => sendDeliveryEstimate(c, c.req.param('pincode')))
  .get('/cp/pincode/:pincode', (c) => sendDeliveryEstimate(c, c.req.param('pincode')));
