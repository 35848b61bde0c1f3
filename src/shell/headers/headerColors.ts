import { BUILD_CONCEPT } from '@/config/build';
import { theme } from '@/ui/theme';

const { palette } = theme;
const isTorvo = BUILD_CONCEPT === 'torvo';

/** Background colour of some headers, such as the home screen's. It is white, except in Torvo. */
export const brandBarColor = isTorvo ? palette.primary.main : palette.background.white;

/** Returns the colour for icons on a header with this background. */
export const getIconColor = (background?: string) =>
  isTorvo && background === brandBarColor ? palette.background.white : palette.background.black;
