/** The pictures that come with the app, by shop. A key that is no shop gets Torvo's. */
import { BUILD_CONCEPT } from '@/config/build';

const splashLogos: Readonly<Record<string, number>> = {
  auralis: require('../../assets/auralis/splash-logo.svg'),
  torvo: require('../../assets/torvo/splash-logo.svg'),
  pemmi: require('../../assets/pemmi/splash-logo.svg'),
  nesterra: require('../../assets/nesterra/splash-logo.svg'),
};
export const getConceptSplashLogo = (concept: string = BUILD_CONCEPT) =>
  splashLogos[concept] ?? splashLogos.torvo;
