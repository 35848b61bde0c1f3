/** The screens that the features bring. */
import type { Screens } from './index';

export const screens: Screens = {};
