import type { CartResponse } from '@/features/basket/state/cartResponse';
import { HOME_DELIVERY, type ShippingMethod } from '@/features/checkout/state/shipping';
import { logMoengageEvent } from '@/services/reports/marketing';

/** Reports the completed shipping step to marketing, with the shipping method and the delivery address. */
export const reportShippingChoice = (
  { deliveryAddress = {}, totalPrice }: CartResponse,
  shippingMethod: ShippingMethod,
) =>
  logMoengageEvent('EVENT_SHIPPING', {
    mo_date: new Date().toISOString().slice(0, 10),
    mo_firstName: deliveryAddress.firstName ?? '',
    mo_city: deliveryAddress.town ?? '',
    mo_address: deliveryAddress.formattedAddress ?? '',
    mo_phoneNo: deliveryAddress.cellphone ?? '',
    mo_email: deliveryAddress.email ?? '',
    mo_shippingType: shippingMethod === HOME_DELIVERY ? 'Home Delivery' : 'Click & Collect',
    mo_amount: totalPrice?.value ?? '',
    mo_currency: 'INR',
  });
