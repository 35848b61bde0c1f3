/** What differs from shop to shop: tests for each, titles, and addresses on the asset host. */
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

/** Compares without regard to case. */
const isNamed = (name: string) => (value: unknown) =>
  typeof value === 'string' && value.toLowerCase() === name.toLowerCase();

export const isAuralisConcept = isNamed(CONCEPT_AURALIS);
export const isTorvoConcept = isNamed(CONCEPT_TORVOZUZARUZ);
export const isNesterraConcept = isNamed(CONCEPT_NESTERRA);
export const isPemmiConcept = isNamed(CONCEPT_PEMMI);
export const isPhone = isNamed(DEVICE_TYPE_PHONE);
export const isShopInShop = isNamed(SHOP_IN_SHOP);

/** Ends in "/". */
export const imageUrlDomainName = DEFAULT_ASSETS_URL;

const brandImages = `${imageUrlDomainName}website_images/static-pages/brand_exp/`;
const { build } = buildInfo;
const imageFolder = !build || COMMON_PROD_ENVS_FOR_IMAGE_ENV.includes(build) ? 'prod' : build;

/** A style sheet's background: one picture of a sheet that holds many. */
export const getSpriteImgUrl = (
  x: number | string,
  y: number | string,
  { imageFileName = 'Sprite_icons.svg' } = {},
) => `url(${brandImages}brand2images/${imageFolder}/${imageFileName}) ${x}px ${y}px`;

export const getConceptImageBadge = (concept = '') =>
  `${brandImages}brand2images/${concept}/membershipIcon.png`;
export const getMembershipLogo = (concept = '') => `${brandImages}brand2images/${concept}/membership.png`;
export const getConceptMembershipImageBadge = (concept = '') =>
  `${brandImages}images/${concept}/membershipIcon.png`;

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

/** A department without a title of its own shows its key. */
export function getDepartmentTitle(concept: string, department: string) {
  const titles = DEPARTMENT_TITLES[concept];
  if (!titles) return '';
  // The key comes from a link, which may say "constructor".
  return (Object.hasOwn(titles, department) && titles[department]) || department;
}

export function getSTLTitle(concept: string) {
  if (concept === CONCEPT_NESTERRA) return 'Complete the collection';
  return concept === CONCEPT_PEMMI ? 'Shop the Collection' : 'Shop the look';
}
