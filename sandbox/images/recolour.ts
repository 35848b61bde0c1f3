/**
 * Replaces the main colour of an SVG drawing, including its lighter and darker shades. Other colours stay as they are.
 */

/**
 * A colour in the OKLab colour space, in which equal differences between numbers look equally large. `a` goes from
 * green to red, and `b` from blue to yellow.
 */
type Lab = [lightness: number, a: number, b: number];

/** Converts the red, green or blue channel of a usual colour, which is gamma-corrected, to a linear value. */
const removeGamma = (channel: number) =>
  channel <= 0.04045 ? channel / 12.92 : ((channel + 0.055) / 1.055) ** 2.4;
/** Does the opposite of `removeGamma`. */
const addGamma = (channel: number) =>
  channel <= 0.0031308 ? channel * 12.92 : 1.055 * channel ** (1 / 2.4) - 0.055;

/** Converts red, green and blue, from 0 to 1, to OKLab. The factors are part of the colour space's definition. */
function rgbToLab(colour: readonly number[]): Lab {
  const [r = 0, g = 0, b = 0] = colour.map(removeGamma);
  const l = Math.cbrt(0.4122214708 * r + 0.5363325363 * g + 0.0514459929 * b);
  const m = Math.cbrt(0.2119034982 * r + 0.6806995451 * g + 0.1073969566 * b);
  const s = Math.cbrt(0.0883024619 * r + 0.2817188376 * g + 0.6299787005 * b);
  return [
    0.2104542553 * l + 0.793617785 * m - 0.0040720468 * s,
    1.9779984951 * l - 2.428592205 * m + 0.4505937099 * s,
    0.0259040371 * l + 0.7827717662 * m - 0.808675766 * s,
  ];
}

/** Converts OKLab to red, green and blue, from 0 to 1. */
function labToRgb([lightness, a, b]: Lab) {
  const l = (lightness + 0.3963377774 * a + 0.2158037573 * b) ** 3;
  const m = (lightness - 0.1055613458 * a - 0.0638541728 * b) ** 3;
  const s = (lightness - 0.0894841775 * a - 1.291485548 * b) ** 3;
  return [
    4.0767416621 * l - 3.3077115913 * m + 0.2309699292 * s,
    -1.2684380046 * l + 2.6097574011 * m - 0.3413193965 * s,
    -0.0041960863 * l - 0.7034186147 * m + 1.707614701 * s,
  ].map((channel) => addGamma(Math.min(1, Math.max(0, channel))));
}

/** Returns the red, green and blue channels of a colour such as "#27355E", from 0 to 1. */
const hexToRgb = (hex: string) =>
  [1, 3, 5].map((start) => Number.parseInt(hex.slice(start, start + 2), 16) / 255);
/** Returns a colour such as "#27355e" from its red, green and blue channels, from 0 to 1. */
const rgbToHex = (colour: readonly number[]) =>
  `#${colour
    .map((channel) =>
      Math.round(channel * 255)
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')}`;

/** Returns how colourful a colour is. Black, grey and white have a chroma of 0. */
const getChroma = ([, a, b]: Lab) => Math.hypot(a, b);
/** Returns the angle of a colour on the colour wheel, in radians. */
const getHue = ([, a, b]: Lab) => Math.atan2(b, a);
/** Returns the angle from one hue to another, between -π and π. */
const getHueDifference = (from: number, to: number) => Math.atan2(Math.sin(to - from), Math.cos(to - from));

const HEX_COLOUR = /#[0-9A-Fa-f]{6}/g;
/** The colour of a shadow or a glow in an SVG filter, for example `values="0 0 0 0 0.8 0 0 0 0 0.2 0 0 0 0 0.3 `. */
const GLOW_COLOUR = /values="0 0 0 0 ([\d.]+) 0 0 0 0 ([\d.]+) 0 0 0 0 ([\d.]+) /g;

/** Largest angle on the colour wheel, in radians, between two shades of the same colour. */
const MAX_HUE_DIFFERENCE = 1;

/**
 * Finds the main colour of a drawing. Groups its colours by their angle on the colour wheel, and returns the average of
 * the most colourful group.
 */
export function findMainColour(svg: string) {
  const allColours = [...svg.matchAll(HEX_COLOUR)].map(([hex]) => rgbToLab(hexToRgb(hex)));
  const coloursWithoutGreys = allColours.filter((colour) => getChroma(colour) > 0.03);
  // Each group contains the colours near one of 24 angles. A colour can be in several groups.
  const hues = Array.from({ length: 24 }, (_, index) => (index * Math.PI) / 12);
  const groups = hues.map((hue) =>
    coloursWithoutGreys.filter((colour) => Math.abs(getHueDifference(hue, getHue(colour))) < 0.6),
  );
  const sumChroma = (group: readonly Lab[]) => group.reduce((sum, colour) => sum + getChroma(colour), 0);
  const mainGroup = groups.reduce((best, group) => (sumChroma(group) > sumChroma(best) ? group : best));
  const getAverage = (values: readonly number[]) =>
    values.reduce((sum, value) => sum + value, 0) / values.length;
  const averageColour: Lab = [
    getAverage(mainGroup.map(([lightness]) => lightness)),
    getAverage(mainGroup.map(([, a]) => a)),
    getAverage(mainGroup.map(([, , b]) => b)),
  ];
  return rgbToHex(labToRgb(averageColour));
}

/** Checks whether a colour is a lighter or darker shade of the main colour. */
function isShadeOf(colour: Lab, mainColour: Lab) {
  const hasSimilarHue = Math.abs(getHueDifference(getHue(mainColour), getHue(colour))) < MAX_HUE_DIFFERENCE;
  // A nearly grey colour only counts as a shade if the main colour is nearly grey too.
  const isColourfulEnough = getChroma(colour) > Math.min(0.02, getChroma(mainColour) / 2);
  // A colour that is much more colourful than the main colour isn't a shade of it.
  const isTooColourful = getChroma(colour) >= 0.06 + 2 * getChroma(mainColour);
  return hasSimilarHue && isColourfulEnough && !isTooColourful;
}

/** Lightness of the darkest possible shade, from 0 (black) to 1 (white). */
const MIN_SHADE_LIGHTNESS = 0.08;
/** Share of the difference in hue between two shades that remains after the replacement of their colour. */
const HUE_DIFFERENCE_TO_KEEP = 0.35;

/**
 * Returns the shade of the new colour that matches a shade of the old colour. If the old shade is a little darker than
 * the old colour, the new shade is a little darker than the new colour.
 */
function getMatchingShade(oldShade: Lab, oldColour: Lab, newColour: Lab) {
  const [oldShadeLightness] = oldShade;
  const [oldLightness] = oldColour;
  const [newLightness] = newColour;
  // Very light and very dark colours get less contrast between their shades.
  const closenessToMediumLightness = 4 * newLightness * (1 - newLightness);
  const contrast = 0.55 + 0.45 * Math.min(1, closenessToMediumLightness);
  const newShadeLightness = newLightness + (oldShadeLightness - oldLightness) * contrast;
  const visibleLightness = Math.min(1, Math.max(MIN_SHADE_LIGHTNESS, newShadeLightness));
  const oldHueDifference = getHueDifference(getHue(oldColour), getHue(oldShade));
  const hue = getHue(newColour) + oldHueDifference * HUE_DIFFERENCE_TO_KEEP;
  const chromaRatio = getChroma(newColour) / getChroma(oldColour);
  const maxChroma = getChroma(newColour) * 1.3;
  const chroma = Math.min(getChroma(oldShade) * chromaRatio, maxChroma);
  return labToRgb([visibleLightness, chroma * Math.cos(hue), chroma * Math.sin(hue)]);
}

/** Replaces the main colour of a drawing and all its shades with another colour. */
export function recolour(svg: string, mainColour: string, newColour: string) {
  const oldLab = rgbToLab(hexToRgb(mainColour));
  const newLab = rgbToLab(hexToRgb(newColour));
  const replaceColour = (colour: readonly number[]) => {
    const lab = rgbToLab(colour);
    return isShadeOf(lab, oldLab) ? getMatchingShade(lab, oldLab, newLab) : colour;
  };
  return (
    svg
      .replace(HEX_COLOUR, (hex) => rgbToHex(replaceColour(hexToRgb(hex))))
      // Shadows and glows have their colour in the matrix of a filter, as three numbers from 0 to 1.
      .replace(GLOW_COLOUR, (_, ...channels: string[]) => {
        const newChannels = replaceColour(channels.slice(0, 3).map(Number));
        const [r = 0, g = 0, b = 0] = newChannels.map((channel) => Number(channel.toFixed(3)));
        return `values="0 0 0 0 ${r} 0 0 0 0 ${g} 0 0 0 0 ${b} `;
      })
  );
}

/**
 * Returns a copy of a drawing that is white where the drawing has its main colour, and black elsewhere. The copy has no
 * shadows and glows.
 */
export function createMainColourMask(svg: string, mainColour: string) {
  const mainLab = rgbToLab(hexToRgb(mainColour));
  return svg
    .replace(/ filter="url\(#.*?\)"/g, '')
    .replace(HEX_COLOUR, (hex) => (isShadeOf(rgbToLab(hexToRgb(hex)), mainLab) ? '#ffffff' : '#000000'));
}
