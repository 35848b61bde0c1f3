/** The built-in settings of each shop that differ from those in `base`. */
import type { PerConcept } from '../settings';
import { ACCOUNT_LINKS } from './base';
import { PAY_BY_QR_CODE, PAY_BY_SMS } from './quickCheckoutPage';
import type { AppConfig, FullConfig } from './types';

/**
 * Returns the image settings for product lists and for rows of products. If enabled, the images have portrait format.
 */
const createMediaConfig = (enabled: boolean): FullConfig['mediaConfig'] => {
  // The app ignores this note. The remote configuration has the same fields, and its editors read it.
  const noteForEditors =
    'Use imageType as portrait for rectangle Image 333WX493H. Use imageType as square for square Image Size 750WX750H';
  return {
    plpMediaConfig: { enabled, imageConfig: { imageType: 'portrait', _discription: noteForEditors } },
    railsMediaConfig: {
      enabled,
      imageConfig: {
        imageType: 'portrait',
        _discription: `${noteForEditors} & rails includes RV, YMAL, CAV, FBTG`,
      },
    },
  };
};

const INSTORE_EXPERIENCE = {
  title: 'Instore experience',
  description: 'Skip the long queues inside the store & complete your checkout on this device',
};
const SCAN_WITH_CAMERA = 'Scan the QR code with your mobile camera and not through UPI apps';
const NESTERRA_QR_OPTIONS = [
  PAY_BY_QR_CODE,
  { ...PAY_BY_SMS, ctaDescription: 'Payment link will be sent to this mobile number' },
];

export const shopOverrides: PerConcept<AppConfig> = {
  auralis: {
    message: "We've made a bunch of improvements in our Auralis app.",
    missingSizes: { enabled: false },
    mediaConfig: createMediaConfig(false),
    quickCheckoutPage: { common: { enableNewPaymentPageForKiosk: true } },
  },
  torvo: {
    message:
      "We've made a bunch of improvements in our Torvo app, please upgrade to the latest app version. Happy shopping.",
    lastChangedOn: '2017-04-04',
    env: 'uat2 torvo',
    hideCopyrightText: false,
    shopTheLook: { enableToolTip: false },
    login: { enableOTPAutoFill: false },
    showMembershipInfoModalOnLogin: true,
    enabledMembershipBanner: true,
    showNewOffersAndDiscounts: true,
    showNewPromoCodeOffer: true,
    missingSizes: { enabled: true },
    mediaConfig: createMediaConfig(true),
    filters: { matchRatethreshold: 0 },
    quickCheckoutPage: {
      common: {
        enableQRPaymentForAllStores: true,
        qrPaymentEnabledStores: [2048, 4559, 2004, 2173],
        codConfirmCheckboxConfig: { showConfirmCheckbox: false },
        upiIntentTimer: { redirectionWaitTime: 5000 },
      },
      desktop: {
        qrPaymentOptions: [
          {
            ...PAY_BY_QR_CODE,
            value: 'QR Code Payment Link',
            description: SCAN_WITH_CAMERA,
            ctaDescription: SCAN_WITH_CAMERA,
          },
          { ...PAY_BY_SMS, value: 'SMS Payment Link' },
        ],
      },
    },
    selfCheckout: { slotEntryPoint: INSTORE_EXPERIENCE },
  },
  nesterra: {
    message: "We've made a bunch of improvements in our Nesterra app.",
    lastChangedOn: '2017-04-04',
    cartPageEnabled: false,
    nqThemeEnabled: true,
    preBasketEnabled: true,
    myaccount: { links: ACCOUNT_LINKS.filter(({ title }) => title !== 'clickAndCollect') },
    enabledUHPDeptDialogue: true,
    smartSearch: { systemPrompt: '', userLeftPrompt: '', userRightPrompt: '', enableEntryPoint: false },
    quickCheckoutPage: {
      common: {
        customerCare: { timings: 'Monday - Sunday, 10 AM - 8 PM' },
        enableNewPaymentPageForKiosk: true,
        enableQRPaymentForAllStores: true,
      },
      desktop: { qrPaymentOptions: NESTERRA_QR_OPTIONS },
      mobile: { qrPaymentOptions: NESTERRA_QR_OPTIONS },
    },
    selfCheckout: { slotEntryPoint: INSTORE_EXPERIENCE },
  },
  pemmi: {
    message: "We've made a bunch of improvements in our Pemmi app.",
    missingSizes: { enabled: false },
    quickCheckoutPage: { common: { enableNewPaymentPageForKiosk: true } },
  },
};
