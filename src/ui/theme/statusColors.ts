import { theme } from '.';

/**
 * Colours for success, errors and warnings. Each is readable as text on white, and with white text on it. The greens
 * and oranges in the palettes are too light for that.
 */
export const statusColors = { good: '#2E7D32', bad: theme.palette.common.errorIcon, caution: '#B35900' };
