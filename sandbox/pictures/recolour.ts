/** Dyes a drawing: its main colour becomes another one, with the same light and shade; all other parts keep theirs. */

/** Lightness, and the two axes green to red and blue to yellow, in steps that look equal to the eye (OKLab). */
type Lab = [lightness: number, a: number, b: number];

const toLinear = (part: number) => (part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4);
const toGamma = (part: number) => (part <= 0.0031308 ? part * 12.92 : 1.055 * part ** (1 / 2.4) - 0.055);

function toLab(colour: readonly number[]): Lab {
  const [r = 0, g = 0, b = 0] = colour.map(toLinear);
  const l = Math.cbrt(0.4122214708 * r + 0.5363325363 * g + 0.0514459929 * b);
  const m = Math.cbrt(0.2119034982 * r + 0.6806995451 * g + 0.1073969566 * b);
  const s = Math.cbrt(0.0883024619 * r + 0.2817188376 * g + 0.6299787005 * b);
  return [
    0.2104542553 * l + 0.793617785 * m - 0.0040720468 * s,
    1.9779984951 * l - 2.428592205 * m + 0.4505937099 * s,
    0.0259040371 * l + 0.7827717662 * m - 0.808675766 * s,
  ];
}

function fromLab([lightness, a, b]: Lab) {
  const l = (lightness + 0.3963377774 * a + 0.2158037573 * b) ** 3;
  const m = (lightness - 0.1055613458 * a - 0.0638541728 * b) ** 3;
  const s = (lightness - 0.0894841775 * a - 1.291485548 * b) ** 3;
  return [
    4.0767416621 * l - 3.3077115913 * m + 0.2309699292 * s,
    -1.2684380046 * l + 2.6097574011 * m - 0.3413193965 * s,
    -0.0041960863 * l - 0.7034186147 * m + 1.707614701 * s,
  ].map((part) => toGamma(Math.min(1, Math.max(0, part))));
}

const fromHex = (hex: string) => [1, 3, 5].map((at) => Number.parseInt(hex.slice(at, at + 2), 16) / 255);
const toHex = (colour: readonly number[]) =>
  `#${colour
    .map((part) =>
      Math.round(part * 255)
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')}`;

const getChroma = ([, a, b]: Lab) => Math.hypot(a, b);
const getHue = ([, a, b]: Lab) => Math.atan2(b, a);
const getHueDifference = (from: number, to: number) => Math.atan2(Math.sin(to - from), Math.cos(to - from));

const HEX = /#[0-9A-Fa-f]{6}/g;
/** Shadows and glows inside a drawing name their colour as three rows of a matrix. */
const GLOW_COLOUR = /values="0 0 0 0 ([\d.]+) 0 0 0 0 ([\d.]+) 0 0 0 0 ([\d.]+) /g;

/** Colours within this angle on the colour circle count as the same cloth. */
const MAX_HUE_DIFFERENCE = 1;

/** The colour that most of a drawing has: the middle of the fullest part of the colour circle. */
export function findMainColour(svg: string) {
  const colours = [...svg.matchAll(HEX)]
    .map(([hex]) => toLab(fromHex(hex)))
    .filter((one) => getChroma(one) > 0.03);
  const parts = Array.from({ length: 24 }, (_, part) =>
    colours.filter((one) => Math.abs(getHueDifference((part * Math.PI) / 12, getHue(one))) < 0.6),
  );
  const weight = (part: readonly Lab[]) => part.reduce((sum, one) => sum + getChroma(one), 0);
  const fullest = parts.reduce((best, part) => (weight(part) > weight(best) ? part : best));
  const mean = (axis: 0 | 1 | 2) => fullest.reduce((sum, one) => sum + one[axis], 0) / fullest.length;
  return toHex(fromLab([mean(0), mean(1), mean(2)]));
}

/** Nearly grey parts keep their colour, unless the cloth is grey itself. */
const isSameCloth = (lab: Lab, main: Lab) =>
  Math.abs(getHueDifference(getHue(main), getHue(lab))) < MAX_HUE_DIFFERENCE &&
  getChroma(lab) > Math.min(0.02, getChroma(main) / 2) &&
  getChroma(lab) < 0.06 + 2 * getChroma(main);

export function recolour(svg: string, main: string, to: string) {
  const from = toLab(fromHex(main));
  const target = toLab(fromHex(to));
  const strength = getChroma(target) / getChroma(from);
  const dye = (colour: readonly number[]) => {
    const lab = toLab(colour);
    if (!isSameCloth(lab, from)) return colour;
    const away = getHueDifference(getHue(from), getHue(lab));
    // Pale and dark cloths have less room between light and shade.
    const contrast = 0.55 + 0.45 * Math.min(1, 4 * target[0] * (1 - target[0]));
    const lightness = Math.min(1, Math.max(0.08, target[0] + (lab[0] - from[0]) * contrast));
    const angle = getHue(target) + away * 0.35;
    const colourful = Math.min(getChroma(lab) * strength, getChroma(target) * 1.3);
    return fromLab([lightness, colourful * Math.cos(angle), colourful * Math.sin(angle)]);
  };
  return svg
    .replace(HEX, (hex) => toHex(dye(fromHex(hex))))
    .replace(GLOW_COLOUR, (_, ...parts: string[]) => {
      const [r = 0, g = 0, b = 0] = dye(parts.slice(0, 3).map(Number)).map((part) => Number(part.toFixed(3)));
      return `values="0 0 0 0 ${r} 0 0 0 0 ${g} 0 0 0 0 ${b} `;
    });
}

/** White where the drawing has its main colour, else black. Light and shade are left out. */
export const createMask = (svg: string, main: string) =>
  svg
    .replace(/ filter="url\(#.*?\)"/g, '')
    .replace(HEX, (hex) => (isSameCloth(toLab(fromHex(hex)), toLab(fromHex(main))) ? '#ffffff' : '#000000'));
