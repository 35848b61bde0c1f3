import { createContext } from 'react';
import { PixelRatio } from 'react-native';

/**
 * Limits how much a text grows with the phone's font size setting where space is scarce, such as in headers and footers
 * that don't scroll.
 */
export const COMPACT_FONT_SCALE = 1.5;

const MAX_CONTROL_FONT_SCALE = 2;

/** The same limit for buttons and links. Headers and footers that don't scroll provide a lower one. */
export const ControlFontScaleContext = createContext(MAX_CONTROL_FONT_SCALE);

/** Returns a layout size that grows with the phone's font size setting. */
export const scaleWithFont = (points: number) =>
  points * Math.min(PixelRatio.getFontScale(), MAX_CONTROL_FONT_SCALE);
