import { createContext } from 'react';
import { PixelRatio } from 'react-native';

/** How much larger letters may make what has little room, such as all that stays in place while a page scrolls. */
export const COMPACT_FONT_SCALE = 1.5;

const CONTROL_FONT_SCALE = 2;

/** How much larger they may make buttons and links: what holds some in place gives these the smaller figure. */
export const ControlFontScaleContext = createContext(CONTROL_FONT_SCALE);

/** So many points of a layout, and as much more as larger letters take. */
export const scaleWithFont = (points: number) =>
  points * Math.min(PixelRatio.getFontScale(), CONTROL_FONT_SCALE);
