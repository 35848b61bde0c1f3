/** Names, hosts, colours and fonts of the four shops. The main colour and the font come from the app's theme. */
import { readFileSync } from 'node:fs';
import path from 'node:path';
import type { ConceptKey, PerConcept } from '@/config/settings';
import { getTheme } from '@/ui/theme/getTheme';
import { createPalette } from '@/ui/theme/palettes';
import { settings } from '../settings/sandbox';

interface ShopDesign {
  name: string;
  /** Name of the paid membership. Pemmi has none. */
  membershipName?: string;
  colours: {
    /** Dark colour for text on white, and for backgrounds with white text. */
    deep: string;
    pale: string;
    accent: string;
  };
  /** Corner radius of buttons and images, in pixels. */
  cornerRadius: number;
  /** Whether product images are in portrait format, as for clothes. */
  hasPortraitImages: boolean;
}

const shopDesigns: PerConcept<ShopDesign> = {
  auralis: {
    name: 'Auralis',
    membershipName: 'Lumex',
    colours: { deep: '#33357F', pale: '#FFF3DC', accent: '#C2391D' },
    cornerRadius: 12,
    hasPortraitImages: true,
  },
  torvo: {
    name: 'Torvo',
    membershipName: 'Valora',
    colours: { deep: '#2A211B', pale: '#F5ECE2', accent: '#A84A22' },
    cornerRadius: 4,
    hasPortraitImages: true,
  },
  nesterra: {
    name: 'Nesterra',
    membershipName: 'Quintra',
    colours: { deep: '#45366F', pale: '#F0ECF7', accent: '#B8CD35' },
    cornerRadius: 8,
    hasPortraitImages: false,
  },
  pemmi: {
    name: 'Pemmi',
    colours: { deep: '#3F6148', pale: '#EAF3EA', accent: '#F2994A' },
    cornerRadius: 18,
    hasPortraitImages: false,
  },
};

function createShop(concept: ConceptKey) {
  const { colours, ...design } = shopDesigns[concept];
  return {
    ...design,
    concept,
    host: settings.webShopHosts[concept],
    colours: { ...colours, main: createPalette(concept).primary.main ?? colours.deep },
    font: getTheme('in', 'en', concept).typography.fontFamily.replace('-Regular', ''),
  };
}
export type Shop = ReturnType<typeof createShop>;

export const shops: PerConcept<Shop> = {
  auralis: createShop('auralis'),
  torvo: createShop('torvo'),
  nesterra: createShop('nesterra'),
  pemmi: createShop('pemmi'),
};

export const isConcept = (name: string): name is ConceptKey => Object.hasOwn(shops, name);

/** Finds the shop that a host belongs to, in any environment, such as `www` or a test server. */
export const findShopByHost = (host: string) =>
  Object.values(shops).find(({ concept }) => host.endsWith(`.${settings.webShopDomains.in[concept]}`));

/** Reads an SVG image from the assets of the shop's app. */
export const readShopAsset = (concept: ConceptKey, name: string) =>
  readFileSync(path.join(__dirname, '../assets', concept, `${name}.svg`), 'utf8');
