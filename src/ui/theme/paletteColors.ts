/** Functions that each return one colour of a theme, or a fallback if the shop's palette doesn't have it. */

import type { Theme } from './getTheme';
import type { PaletteGroup } from './palettes';

const createColorGetter =
  (group: PaletteGroup, name: string, fallback: string) =>
  ({ palette }: Pick<Theme, 'palette'>) =>
    palette[group][name] ?? fallback;

export const getBorderLightSageColor = createColorGetter('common', 'lightSage', '#C8C9C6');
export const getBlackTextColor = createColorGetter('text', 'primary', '#000000');
export const getBlackOneTextColor = createColorGetter('text', 'black1', '#242428');
export const getGreyBackgroundColor = createColorGetter('background', 'grey', '#ECEDEB');
export const getWhiteBackgroundColor = createColorGetter('background', 'white', '#FFFFFF');
export const getWhiteBorderColor = createColorGetter('common', 'white', '#FFFFFF');
export const getConceptTextColor = createColorGetter('text', 'sapphire', '#faa619');
export const getConceptBackgroundColor = createColorGetter('background', 'sapphire', '#faa619');
export const getSecondaryTextColor = createColorGetter('text', 'secondary', '#929391');
export const getBackgroundLightSageColor = createColorGetter('background', 'lightSage', '#ffffffab');
export const getBorderBlackColor = createColorGetter('common', 'black', '#000000');
export const getBorderGrayColor = createColorGetter('common', 'offWhite', '#ECEDEB');
export const getBorderGreyOneColor = createColorGetter('common', 'grey1', '#929391');
export const getGreyShadeFiveColor = createColorGetter('common', 'greyShade5', '#242424');
export const getBackgroundLightGreenColor = createColorGetter('background', 'lightGreen', '#EDF8F2');
export const getDarkSeaFoamGreenColor = createColorGetter('common', 'darkSeafoamGreen', '#46b275');
export const getWhiteTextColor = createColorGetter('text', 'white', '#FFFFFF');
export const getErrorTextColor = createColorGetter('error', 'main', '#F25139');
export const getGreenBorderColor = createColorGetter('border', 'green', '#1CAC48');
export const getBackgroundLightGreenTwoColor = createColorGetter('background', 'lightGreenTwo', '#DDF3E4');
export const getMediumGreyTextColor = createColorGetter('text', 'link', '#5D5E5C');
export const getLightSageTextColor = createColorGetter('common', 'lightSage', '#C8C9C6');
export const getBackgroundLightGreyColor = createColorGetter('background', 'lightGrey', '#FAFAFA');
export const getBackgroundLightRedColor = createColorGetter('background', 'lightRed', '#FDEDEB');
export const getBackgroundGreenColor = createColorGetter('background', 'green', '#EDF8F2');
