/** Single colours of a theme, each with what stands in where the shop's palette lacks it. */
import type { PaletteGroup } from './palettes';
import type { Theme } from './themeByConcept';

const colour =
  (group: PaletteGroup, name: string, fallback: string) =>
  ({ palette }: Pick<Theme, 'palette'>) =>
    palette[group][name] ?? fallback;

export const getBorderLightSageColor = colour('common', 'lightSage', '#C8C9C6');
export const getBlackTextColor = colour('text', 'primary', '#000000');
export const getBlackOneTextColor = colour('text', 'black1', '#242428');
export const getGreyBackgroundColor = colour('background', 'grey', '#ECEDEB');
export const getWhiteBackgroundColor = colour('background', 'white', '#FFFFFF');
export const getWhiteBorderColor = colour('common', 'white', '#FFFFFF');
export const getConceptTextColor = colour('text', 'sapphire', '#faa619');
export const getConceptBackgroundColor = colour('background', 'sapphire', '#faa619');
export const getSecondaryTextColor = colour('text', 'secondary', '#929391');
export const getBackgroundLightSageColor = colour('background', 'lightSage', '#ffffffab');
export const getBorderBlackColor = colour('common', 'black', '#000000');
export const getBorderGrayColor = colour('common', 'offWhite', '#ECEDEB');
export const getBorderGreyOneColor = colour('common', 'grey1', '#929391');
export const getGreyShadeFiveColor = colour('common', 'greyShade5', '#242424');
export const getBackgroundLightGreenColor = colour('background', 'lightGreen', '#EDF8F2');
export const getDarkSeaFoamGreenColor = colour('common', 'darkSeafoamGreen', '#46b275');
export const getWhiteTextColor = colour('text', 'white', '#FFFFFF');
export const getErrorTextColor = colour('error', 'main', '#F25139');
export const getGreenBorderColor = colour('border', 'green', '#1CAC48');
export const getBackgroundLightGreenTwoColor = colour('background', 'lightGreenTwo', '#DDF3E4');
export const getMediumGreyTextColor = colour('text', 'link', '#5D5E5C');
export const getLightSageTextColor = colour('common', 'lightSage', '#C8C9C6');
export const getBackgroundLightGreyColor = colour('background', 'lightGrey', '#FAFAFA');
export const getBackgroundLightRedColor = colour('background', 'lightRed', '#FDEDEB');
export const getBackgroundGreenColor = colour('background', 'green', '#EDF8F2');
