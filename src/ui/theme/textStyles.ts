/** Text styles that many screens share. A style that only one screen needs belongs to that screen. */
import type { createPalette } from './palettes';

interface Fonts {
  fontFamily: string;
  fontFamilySemibold: string;
  fontFamilyBold: string;
}

export function createTextStyles({ text, common }: ReturnType<typeof createPalette>, fonts: Fonts) {
  const style = (font: keyof Fonts, fontSize: number, lineHeight: number, color = text.primary) => ({
    fontFamily: fonts[font],
    fontSize,
    lineHeight,
    color,
  });
  // The palette's own secondary colour is too light for small text. This grey is easier to read.
  const { link: secondaryColor } = text;
  return {
    /** Title of a sheet or of a section of a page. */
    heading: style('fontFamilyBold', 18, 26),
    /** Title inside a sheet or section. */
    title: style('fontFamilySemibold', 16, 22),
    body: style('fontFamily', 14, 20),
    strong: style('fontFamilySemibold', 14, 20),
    /** Less important text. */
    secondary: style('fontFamily', 14, 20, secondaryColor),
    small: style('fontFamily', 12, 18, secondaryColor),
    /** Error message below a text field. */
    error: style('fontFamily', 13, 18, common.errorIcon),
  };
}
