import { theme } from '.';

/** How things stand: each is readable on white, and white on it. The palettes' own greens and oranges are too light. */
export const statusColors = { good: '#2E7D32', bad: theme.palette.common.errorIcon, caution: '#B35900' };
