/** The pictures that come with the app, by shop: this build's unless another is named. */
import { BUILD_CONCEPT } from '@/config/build';

/** The loading pictures by the names that lists give them: square, portrait and landscape. */
export type LoadingPictures = Record<
  'loading_150@2x.png' | 'loading_rect_150@2x.png' | 'loading_landscape_150@2x.png',
  number
>;

interface Pictures {
  logo: number;
  /** The logo's sign without the name, for small squares. */
  mark: number;
  /** White on the shop's colour; Torvo's leaves the colour to its screen. */
  splashLogo: number;
  emptyBasket: number;
  /** Repeats without a seam: it runs through the message strip from right to left. */
  messageStrip: number;
  /** Stand in for pictures that are still on their way or can't be had. */
  loading: LoadingPictures;
}

const auralis: Pictures = {
  logo: require('../../../assets/auralis/logo.svg'),
  mark: require('../../../assets/auralis/mark.svg'),
  splashLogo: require('../../../assets/auralis/splash-logo.svg'),
  emptyBasket: require('../../../assets/auralis/empty-basket.svg'),
  messageStrip: require('../../../assets/auralis/message-strip.svg'),
  loading: {
    'loading_150@2x.png': require('../../../assets/auralis/loading-square.svg'),
    'loading_rect_150@2x.png': require('../../../assets/auralis/loading-portrait.svg'),
    'loading_landscape_150@2x.png': require('../../../assets/auralis/loading-landscape.svg'),
  },
};
const torvo: Pictures = {
  logo: require('../../../assets/torvo/logo.svg'),
  mark: require('../../../assets/torvo/mark.svg'),
  splashLogo: require('../../../assets/torvo/splash-logo.svg'),
  emptyBasket: require('../../../assets/torvo/empty-basket.svg'),
  messageStrip: require('../../../assets/torvo/message-strip.svg'),
  loading: {
    'loading_150@2x.png': require('../../../assets/torvo/loading-square.svg'),
    'loading_rect_150@2x.png': require('../../../assets/torvo/loading-portrait.svg'),
    'loading_landscape_150@2x.png': require('../../../assets/torvo/loading-landscape.svg'),
  },
};
const nesterra: Pictures = {
  logo: require('../../../assets/nesterra/logo.svg'),
  mark: require('../../../assets/nesterra/mark.svg'),
  splashLogo: require('../../../assets/nesterra/splash-logo.svg'),
  emptyBasket: require('../../../assets/nesterra/empty-basket.svg'),
  messageStrip: require('../../../assets/nesterra/message-strip.svg'),
  loading: {
    'loading_150@2x.png': require('../../../assets/nesterra/loading-square.svg'),
    'loading_rect_150@2x.png': require('../../../assets/nesterra/loading-portrait.svg'),
    'loading_landscape_150@2x.png': require('../../../assets/nesterra/loading-landscape.svg'),
  },
};
const pemmi: Pictures = {
  logo: require('../../../assets/pemmi/logo.svg'),
  mark: require('../../../assets/pemmi/mark.svg'),
  splashLogo: require('../../../assets/pemmi/splash-logo.svg'),
  emptyBasket: auralis.emptyBasket,
  messageStrip: require('../../../assets/pemmi/message-strip.svg'),
  loading: {
    'loading_150@2x.png': require('../../../assets/pemmi/loading-square.svg'),
    'loading_rect_150@2x.png': require('../../../assets/pemmi/loading-portrait.svg'),
    'loading_landscape_150@2x.png': require('../../../assets/pemmi/loading-landscape.svg'),
  },
};
const noShop: Pictures = { ...torvo, splashLogo: torvo.logo };

const pictures = new Map(Object.entries({ auralis, torvo, nesterra, pemmi }));
const picturesOf = (concept: string = BUILD_CONCEPT) => pictures.get(concept) ?? noShop;

export const getConceptLogo = (concept?: string) => picturesOf(concept).logo;
export const getConceptMark = (concept?: string) => picturesOf(concept).mark;
export const getConceptSplashLogo = (concept?: string) => picturesOf(concept).splashLogo;
export const getEmptyBasketIcon = (concept?: string) => picturesOf(concept).emptyBasket;
export const getAnimImage = (concept?: string) => picturesOf(concept).messageStrip;
export const getLoadingPicture = (name: keyof LoadingPictures) => picturesOf().loading[name];
