/** Texts that look alike on many screens. One that stands alone is described where it stands. */
import type { paletteOf } from './palettes';

interface Fonts {
  fontFamily: string;
  fontFamilySemibold: string;
  fontFamilyBold: string;
}

export function textsOf({ text, common }: ReturnType<typeof paletteOf>, fonts: Fonts) {
  const style = (font: keyof Fonts, fontSize: number, lineHeight: number, color = text.primary) => ({
    fontFamily: fonts[font],
    fontSize,
    lineHeight,
    color,
  });
  return {
    /** Above a sheet or a block of a page. */
    heading: style('fontFamilyBold', 18, 26),
    /** Above a part of either. */
    title: style('fontFamilySemibold', 16, 22),
    body: style('fontFamily', 14, 20),
    strong: style('fontFamilySemibold', 14, 20),
    /** Beside what matters more. */
    quiet: style('fontFamily', 14, 20, text.link),
    small: style('fontFamily', 12, 18, text.link),
    /** Below a field that was filled in wrongly. */
    error: style('fontFamily', 13, 18, common.errorIcon),
  };
}
