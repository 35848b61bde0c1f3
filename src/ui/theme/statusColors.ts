import { theme } from '.';

/**
 * Colours for success, errors and warnings. They are readable as text on white, and as a background of white text. The
 * greens and oranges in the palettes are too light for that.
 */
export const statusColors = { good: '#2E7D32', bad: theme.palette.common.errorIcon, caution: '#B35900' };
