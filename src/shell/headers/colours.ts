import { BUILD_CONCEPT } from '@/config/build';
import { theme } from '@/ui/theme';

const { palette } = theme;
const isTorvo = BUILD_CONCEPT === 'torvo';

/** The ground of the home screen's bar and a few others: Torvo shows its colour there. */
export const conceptBar = isTorvo ? palette.primary.main : palette.background.white;

/** What is drawn on a bar of that colour. */
export const inkOn = (background?: string) =>
  isTorvo && background === conceptBar ? palette.background.white : palette.background.black;
