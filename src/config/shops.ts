/** Functions for what differs between the shops: their names, titles and images. */
import {
  COMMON_PROD_ENVS_FOR_IMAGE_ENV,
  CONCEPT_AURALIS,
  CONCEPT_NESTERRA,
  CONCEPT_PEMMI,
  CONCEPT_TORVOZUZARUZ,
  DEFAULT_ASSETS_URL,
  DEVICE_TYPE_PHONE,
  SHOP_IN_SHOP,
} from '@/config/appConstants';
import { buildInfo } from '@/config/build';

/** Creates a function that returns true if a value is the given name, in upper or lower case. */
const createNameMatcher = (name: string) => (value: unknown) =>
  typeof value === 'string' && value.toLowerCase() === name.toLowerCase();

export const isAuralisConcept = createNameMatcher(CONCEPT_AURALIS);
export const isTorvoConcept = createNameMatcher(CONCEPT_TORVOZUZARUZ);
export const isNesterraConcept = createNameMatcher(CONCEPT_NESTERRA);
export const isPemmiConcept = createNameMatcher(CONCEPT_PEMMI);
export const isPhone = createNameMatcher(DEVICE_TYPE_PHONE);
export const isShopInShop = createNameMatcher(SHOP_IN_SHOP);

/** URL of the host for images. It ends with "/". */
export const imageBaseUrl = DEFAULT_ASSETS_URL;

const BRAND_IMAGES_URL = `${imageBaseUrl}website_images/static-pages/brand_exp/`;
const { build } = buildInfo;
const imageFolder = !build || COMMON_PROD_ENVS_FOR_IMAGE_ENV.includes(build) ? 'prod' : build;

/** Returns a CSS background that shows one icon from an image with many icons. */
export const getSpriteBackground = (
  x: number | string,
  y: number | string,
  { imageFileName = 'Sprite_icons.svg' } = {},
) => `url(${BRAND_IMAGES_URL}brand2images/${imageFolder}/${imageFileName}) ${x}px ${y}px`;

export const getMemberBadgeUrl = (concept = '') =>
  `${BRAND_IMAGES_URL}brand2images/${concept}/membershipIcon.png`;
export const getMembershipLogoUrl = (concept = '') =>
  `${BRAND_IMAGES_URL}brand2images/${concept}/membership.png`;
export const getHeaderMemberBadgeUrl = (concept = '') =>
  `${BRAND_IMAGES_URL}images/${concept}/membershipIcon.png`;

const DEPARTMENT_TITLES: Readonly<Record<string, Readonly<Record<string, string>>>> = {
  [CONCEPT_TORVOZUZARUZ]: {
    torvomen: "Men's Zuzaruz",
    torvowomen: "Women's Clothing",
    torvogirls: 'Girls Zuzaruz',
    torvoboys: 'Boys Clothing',
    torvokids: 'Kids Clothing',
    urban: 'VEL_K Clothing',
  },
  [CONCEPT_AURALIS]: {
    shoesandbags: 'Shoes & Bags',
  },
  [CONCEPT_PEMMI]: {
    girlsclothing: 'Girls Clothing',
    boysclothing: 'Boys Clothing',
    babyessentials: 'Baby Essentials',
    toysandschool: 'Toys & School',
    travelandbedroom: 'Travel & Bedroom',
  },
  [CONCEPT_NESTERRA]: {
    livingroom: 'Living Room',
    bedroom: 'Bed Room',
    diningroom: 'Dining Room',
    homeoffice: 'Home Office',
    decor: 'Décor',
    bathandlaundry: 'Bath & Laundry',
  },
};

/** Returns the department's title, or its key if it has no title. Returns an empty text for an unknown shop. */
export function getDepartmentTitle(concept: string, department: string) {
  const titles = DEPARTMENT_TITLES[concept];
  if (!titles) return '';
  // `hasOwn` excludes built-in properties. The department comes from a link and could be "constructor", for example.
  return (Object.hasOwn(titles, department) && titles[department]) || department;
}

export function getShopTheLookTitle(concept: string) {
  if (concept === CONCEPT_NESTERRA) return 'Complete the collection';
  return concept === CONCEPT_PEMMI ? 'Shop the Collection' : 'Shop the look';
}

/** Names under which the web shop uses this code. */
export {
  getHeaderMemberBadgeUrl as getConceptMembershipImageBadge,
  getMemberBadgeUrl as getConceptImageBadge,
  getShopTheLookTitle as getSTLTitle,
  getSpriteBackground as getSpriteImgUrl,
  imageBaseUrl as imageUrlDomainName,
};
