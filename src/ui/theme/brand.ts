/** What sets the shops apart besides their colours and letters. */
import { BUILD_CONCEPT } from '@/config/build';
import { theme } from './';

/** How round the buttons and fields are. */
export const corner = { auralis: 26, torvo: 0, nesterra: 8, pemmi: 16 }[BUILD_CONCEPT];

/** For text on the shop's own colour. Only one of them is dark enough for white. */
export const inkOnBrand = BUILD_CONCEPT === 'nesterra' ? '#FFFFFF' : '#000000';

/** A light ground that the shop's logo stands out from. */
export const brandTint = theme.palette.border.unSelected;
