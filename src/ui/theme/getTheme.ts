/** Creates the shops' themes: colours, fonts and text sizes. */
import type { ConceptKey } from '@/config/settings';
import { createPalette } from './palettes';
import { createTextStyles } from './textStyles';

/** Font sizes in points: first for English, then for all other languages. */
const TEXT_SIZES = {
  h1: [48, 48],
  h2: [36, 38],
  h3: [32, 34],
  h4: [24, 26],
  h5: [20, 22],
  h6: [16, 18],
  subtitle1: [18, 20],
  subtitle2: [14, 16],
  body1: [16, 18],
  body2: [14, 15],
  caption: [12, 14],
  caption2: [10, 12],
} as const;

type SizeName = keyof typeof TEXT_SIZES;
interface TextSize {
  fontSize: number;
  fontFamily?: string;
  fontWeight?: 'normal';
}

function createTypography(concept: ConceptKey, isEnglish: boolean) {
  const isNesterra = concept === 'nesterra';
  const font = isNesterra ? 'Inter' : 'Figtree';
  const semibold = { fontFamily: `${font}-Semibold`, fontWeight: 'normal' } as const;
  const createTextSize = (name: SizeName): TextSize => {
    const [englishSize, otherSize] = TEXT_SIZES[name];
    return {
      fontSize: isEnglish ? englishSize : otherSize,
      ...(['h2', 'h4', 'h6'].includes(name) && semibold),
    };
  };
  return {
    fontFamily: `${font}-Regular`,
    fontFamilySemibold: `${font}-Semibold`,
    fontFamilyBold: `${font}-Bold`,
    fontFamilyMedium: `${font}-Medium`,
    fontWeightLight: 300,
    fontWeightRegular: 400,
    fontWeightMedium: isNesterra ? 600 : 500,
    // Both are the same weight. Nesterra's theme has always given it as a word.
    fontWeightBold: isNesterra ? ('bold' as const) : 700,
    htmlFontSize: isEnglish ? 16 : 18,
    fontSize: isEnglish ? 14 : 15,
    button: { fontSize: isEnglish ? 16 : 18, ...semibold, width: '100%', boxShadow: 'none' },
    ...(Object.fromEntries(
      (Object.keys(TEXT_SIZES) as SizeName[]).map((name) => [name, createTextSize(name)]),
    ) as Record<SizeName, TextSize>),
  };
}

const CONCEPTS: readonly string[] = ['torvo', 'auralis', 'nesterra', 'pemmi'];

interface Device {
  type: string;
}

function createTheme(country?: string, lang?: string, concept = 'torvo', device?: Device, page = '') {
  // An unknown shop gets Torvo's look, but keeps its own name.
  const knownConcept = (CONCEPTS.includes(concept) ? concept : 'torvo') as ConceptKey;
  const palette = createPalette(knownConcept);
  const isEnglish = lang === 'en';
  const typography = createTypography(knownConcept, isEnglish);
  return {
    direction: isEnglish ? ('ltr' as const) : ('rtl' as const),
    concept,
    country,
    lang,
    device,
    // No screen reads the next two fields at present. They belong to the themes of Torvo and Nesterra.
    ...(knownConcept === 'torvo' && { page }),
    ...(knownConcept === 'nesterra' && { nqThemeEnabled: true }),
    palette,
    shape: { borderRadius: '2px' },
    typography,
    texts: createTextStyles(palette, typography),
    spacing: (units: number) => units * 8,
  };
}

export type Theme = ReturnType<typeof createTheme>;

const themesByKey = new Map<string, Theme>();

/**
 * Returns the theme of a shop. The same arguments always return the same object. `_unusedFlag` was a switch for a design
 * of Nesterra that is always on now. It only keeps `page` in its position.
 */
export function getTheme(
  country?: string,
  lang?: string,
  concept?: string,
  device?: Device,
  _unusedFlag = false,
  page?: string,
): Theme {
  const key = [country, lang, concept, device?.type, page].join();
  const theme = themesByKey.get(key) ?? createTheme(country, lang, concept, device, page);
  themesByKey.set(key, theme);
  return theme;
}

/** Names under which the web shop uses this code. */
export { getTheme as themeByConcept };
