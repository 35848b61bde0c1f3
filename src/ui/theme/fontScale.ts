import { createContext } from 'react';
import { PixelRatio } from 'react-native';

/**
 * Limits the phone's font size setting where there is little room, such as in headers and footers that don't scroll.
 */
export const COMPACT_FONT_SCALE = 1.5;

const MAX_CONTROL_FONT_SCALE = 2;

/** Limit of the font size setting for buttons and links. Headers and footers that don't scroll lower it. */
export const ControlFontScaleContext = createContext(MAX_CONTROL_FONT_SCALE);

/** Returns a layout size that grows with the phone's font size setting. */
export const scaleWithFont = (points: number) =>
  points * Math.min(PixelRatio.getFontScale(), MAX_CONTROL_FONT_SCALE);
