/** Design values that differ between the shops, besides the palette and the fonts. */
import { BUILD_CONCEPT } from '@/config/build';
import { theme } from './';

/** Corner radius of buttons and fields. */
export const cornerRadius = { auralis: 26, torvo: 0, nesterra: 8, pemmi: 16 }[BUILD_CONCEPT];

/** Colour for text on the shop's brand colour. Only Nesterra's brand colour is dark enough for white text. */
export const textColorOnBrand = BUILD_CONCEPT === 'nesterra' ? '#FFFFFF' : '#000000';

/** Light background in the shop's colour, on which its logo is clearly visible. */
export const brandTint = theme.palette.border.unSelected;
