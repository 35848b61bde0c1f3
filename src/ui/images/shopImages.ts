/**
 * Images that come with the app. The functions return the images of this build's shop, or of the given one. A shop is
 * also called a concept.
 */
import { BUILD_CONCEPT } from '@/config/build';

/** Placeholders that are shown while other images load: a square, a portrait and a landscape. */
export type LoadingImages = Record<
  'loading_150@2x.png' | 'loading_rect_150@2x.png' | 'loading_landscape_150@2x.png',
  number
>;

interface ShopImages {
  logo: number;
  /** The symbol of the logo, without the shop's name. It fits into small squares. */
  symbol: number;
  /** Logo in white on the shop's colour. Torvo's has no background, so the splash screen adds the colour. */
  splashLogo: number;
  emptyBasket: number;
  /** Pattern that can be repeated without a visible seam. */
  messageStrip: number;
  /** Shown while other images load, or if they fail to load. */
  loading: LoadingImages;
}

const auralis: ShopImages = {
  logo: require('../../../assets/auralis/logo.svg'),
  symbol: require('../../../assets/auralis/mark.svg'),
  splashLogo: require('../../../assets/auralis/splash-logo.svg'),
  emptyBasket: require('../../../assets/auralis/empty-basket.svg'),
  messageStrip: require('../../../assets/auralis/message-strip.svg'),
  loading: {
    'loading_150@2x.png': require('../../../assets/auralis/loading-square.svg'),
    'loading_rect_150@2x.png': require('../../../assets/auralis/loading-portrait.svg'),
    'loading_landscape_150@2x.png': require('../../../assets/auralis/loading-landscape.svg'),
  },
};
const torvo: ShopImages = {
  logo: require('../../../assets/torvo/logo.svg'),
  symbol: require('../../../assets/torvo/mark.svg'),
  splashLogo: require('../../../assets/torvo/splash-logo.svg'),
  emptyBasket: require('../../../assets/torvo/empty-basket.svg'),
  messageStrip: require('../../../assets/torvo/message-strip.svg'),
  loading: {
    'loading_150@2x.png': require('../../../assets/torvo/loading-square.svg'),
    'loading_rect_150@2x.png': require('../../../assets/torvo/loading-portrait.svg'),
    'loading_landscape_150@2x.png': require('../../../assets/torvo/loading-landscape.svg'),
  },
};
const nesterra: ShopImages = {
  logo: require('../../../assets/nesterra/logo.svg'),
  symbol: require('../../../assets/nesterra/mark.svg'),
  splashLogo: require('../../../assets/nesterra/splash-logo.svg'),
  emptyBasket: require('../../../assets/nesterra/empty-basket.svg'),
  messageStrip: require('../../../assets/nesterra/message-strip.svg'),
  loading: {
    'loading_150@2x.png': require('../../../assets/nesterra/loading-square.svg'),
    'loading_rect_150@2x.png': require('../../../assets/nesterra/loading-portrait.svg'),
    'loading_landscape_150@2x.png': require('../../../assets/nesterra/loading-landscape.svg'),
  },
};
const pemmi: ShopImages = {
  logo: require('../../../assets/pemmi/logo.svg'),
  symbol: require('../../../assets/pemmi/mark.svg'),
  splashLogo: require('../../../assets/pemmi/splash-logo.svg'),
  emptyBasket: auralis.emptyBasket,
  messageStrip: require('../../../assets/pemmi/message-strip.svg'),
  loading: {
    'loading_150@2x.png': require('../../../assets/pemmi/loading-square.svg'),
    'loading_rect_150@2x.png': require('../../../assets/pemmi/loading-portrait.svg'),
    'loading_landscape_150@2x.png': require('../../../assets/pemmi/loading-landscape.svg'),
  },
};
const unknownShop: ShopImages = { ...torvo, splashLogo: torvo.logo };

const imagesByShop = new Map(Object.entries({ auralis, torvo, nesterra, pemmi }));
const getConceptImages = (concept: string = BUILD_CONCEPT) => imagesByShop.get(concept) ?? unknownShop;

export const getConceptLogo = (concept?: string) => getConceptImages(concept).logo;
export const getConceptSymbol = (concept?: string) => getConceptImages(concept).symbol;
export const getConceptSplashLogo = (concept?: string) => getConceptImages(concept).splashLogo;
export const getEmptyBasketIcon = (concept?: string) => getConceptImages(concept).emptyBasket;
/** Returns the shop's pattern, which fills the background of messages. */
export const getPatternImage = (concept?: string) => getConceptImages(concept).messageStrip;
export const getLoadingImage = (name: keyof LoadingImages) => getConceptImages().loading[name];

/** Names under which the web shop uses this code. */
export { getPatternImage as getAnimImage };
