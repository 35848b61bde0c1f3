/** Colours of products, with their values in images. */
export const COLOURS = {
  white: '#F6F4F1',
  'off white': '#EFE6D6',
  beige: '#D8C3A2',
  'tan brown': '#B98554',
  brown: '#7A5238',
  walnut: '#5F3B28',
  black: '#2B2A2E',
  charcoal: '#4A4E57',
  grey: '#9A9DA3',
  silver: '#BFC3CC',
  navy: '#27355E',
  blue: '#3D7CC9',
  'light blue': '#9CC4E8',
  teal: '#1F8A8A',
  green: '#3E8E5A',
  'sage green': '#9DB59A',
  mint: '#A5DCC5',
  olive: '#7C7B3F',
  mustard: '#DDA12F',
  yellow: '#F5CF4B',
  gold: '#DDB04E',
  orange: '#EE8A35',
  peach: '#F5BE9D',
  coral: '#F0796A',
  copper: '#C5784F',
  rust: '#BD5B33',
  red: '#CC2F3C',
  maroon: '#76203A',
  pink: '#EE8FB0',
  'dusty pink': '#D9A5A0',
  purple: '#7B4FA6',
  lavender: '#B3A3DC',
  /** The drawing keeps its original colours. */
  multicolour: '#F2F2F2',
} as const;

export type Colour = keyof typeof COLOURS;
export const isColour = (name: string): name is Colour => Object.hasOwn(COLOURS, name);

/** Returns the red, green and blue channels of a colour such as "#27355E", from 0 to 255. */
const parseHexColour = (hex: string) =>
  [1, 3, 5].map((start) => Number.parseInt(hex.slice(start, start + 2), 16));

/** Mixes two colours. `share` is the part of the first colour in the result, from 0 to 1. */
export function mixColours(colour: string, share: number, otherColour: string) {
  const otherChannels = parseHexColour(otherColour);
  const mixedChannels = parseHexColour(colour).map((channel, index) =>
    Math.round(channel * share + (otherChannels[index] ?? 0) * (1 - share)),
  );
  return `rgb(${mixedChannels})`;
}

/** Returns the brightness of a colour, from 0 to 1. */
function getLuminance(colour: string) {
  const [r = 0, g = 0, b = 0] = parseHexColour(colour).map((channel) => (channel / 255) ** 2.2);
  return 0.2126 * r + 0.7152 * g + 0.0722 * b;
}

export const isPale = (colour: string) => getLuminance(colour) > 0.75;

/** Returns the contrast between two colours, from 1 to 21. Text needs at least 4.5 to be readable. */
export function getContrast(one: string, other: string) {
  const [dark = 0, light = 0] = [getLuminance(one), getLuminance(other)].sort((a, b) => a - b);
  return (light + 0.05) / (dark + 0.05);
}

const [WHITE, BLACK] = ['#FFFFFF', '#1F1D1B'];
/** Returns the colour for text on a background: black or white. Chooses the one with more contrast. */
export const getTextColour = (background: string) =>
  getContrast(background, WHITE) > getContrast(background, BLACK) ? WHITE : BLACK;
