import { createContext } from 'react';
import { PixelRatio } from 'react-native';

/**
 * Largest font scale where space is scarce, such as in headers and footers that don't scroll. The font scale is the
 * phone's font size setting.
 */
export const COMPACT_FONT_SCALE = 1.5;

const MAX_CONTROL_FONT_SCALE = 2;

/** Largest font scale of buttons and links. Headers and footers that don't scroll set a lower one. */
export const ControlFontScaleContext = createContext(MAX_CONTROL_FONT_SCALE);

/** Returns a layout size that grows with the phone's font size setting. */
export const scaleWithFont = (points: number) =>
  points * Math.min(PixelRatio.getFontScale(), MAX_CONTROL_FONT_SCALE);
