/** Functions that create the blocks of content pages from the catalogue and this week's campaigns. */
import type {
  CmsBanner,
  CmsComponent,
  CmsMedia,
  CmsMessage,
  CmsProduct,
  CmsSlot,
} from '@/features/content/state/cmsPage';
import { DELIVERY_CHARGES } from '../../business/basket';
import { findRepresentativeProduct, keepOnePerStyle } from '../../catalogue';
import type { Campaign } from '../../catalogue/campaigns';
import { createCampaign } from '../../catalogue/generatedCampaigns';
import { type Category, getProductPath, getShortTitle, type Product } from '../../catalogue/products';
import { BACKGROUNDS, type ProductDrawing } from '../../images/scenes';
import type { Shop } from '../../shops';
import { getBannerUrl, getDrawingUrl, getShopVideoUrl, resizeImageUrl } from '../images';
import { getCategoryPath, isDepartment } from '../webShop/paths';

const DAY_MS = 86400000;

/** Returns a function that creates the slots of one page. The IDs of slots and components begin with the page's ID. */
export const createSlotBuilder =
  (pageId: string) =>
  (name: string, components: readonly CmsComponent[], otherFields: CmsSlot = {}): CmsSlot => ({
    slotId: pageId + name,
    name,
    components: components.map((component, index) => ({
      componentId: `${pageId}${name}-${index}`,
      ...component,
    })),
    ...otherFields,
  });

/** Lists the same image or video once for each format, because the app looks for the format of its platform. */
export const createMediaList = (url = '', formats = ['android', 'iphone']): CmsMedia[] =>
  formats.map((format) => ({ format, url }));

const createBanner = (imageUrl: string | undefined, title: string, path: string): CmsBanner => ({
  medias: createMediaList(imageUrl),
  linkUrlText: title,
  urlLink: path,
  urlLinkList: [path],
});

/**
 * Size of a banner in points, as on a phone that is 390 points wide. With this size, the texts in the image are as
 * large as the page's own texts. The lowest `emptyBottomHeight` points stay empty, because the app shows other content
 * there.
 */
type BannerSize = readonly [width: number, height: number, emptyBottomHeight?: number];
/** Banner sizes that match the space that the app reserves while the banners load. */
export const HERO_SIZE: BannerSize = [390, 332];
export const SQUARE_SIZE: BannerSize = [390, 390];
export const WIDE_SIZE: BannerSize = [390, 180];
export const PORTRAIT_SIZE: BannerSize = [220, 280];

/** Creates a banner for each campaign. The image contains the campaign's title and subtitle. */
export const createBanners = (
  { concept }: Shop,
  campaigns: readonly Campaign[],
  [width, height, emptyBottomHeight = 0]: BannerSize,
) =>
  campaigns.map(({ path, ...design }) =>
    createBanner(getBannerUrl({ ...design, concept, width, height, emptyBottomHeight }), design.title, path),
  );

/** Creates banners that play the shop's video. Until the video plays, the app shows the campaign's image. */
export const createVideoBanners = (shop: Shop, campaigns: readonly Campaign[], size: BannerSize) =>
  createBanners(shop, campaigns, size).map(
    (banner): CmsBanner => ({
      ...banner,
      video: true,
      thumbnail: banner.medias?.[0]?.url,
      medias: createMediaList(getShopVideoUrl(shop.concept)),
    }),
  );

/**
 * Makes the app show the title below the banner's image. Without `bannerTitle`, only screen readers get the title, from
 * `linkUrlText`.
 */
const withVisibleTitle = (banner: CmsBanner): CmsBanner => ({ ...banner, bannerTitle: banner.linkUrlText });

/**
 * Creates a banner for each category. It shows one of the category's products and the category's title. `linkQuery`
 * filters the list of products that the banner opens.
 */
export const createCategoryBanners = ({ concept }: Shop, categories: readonly Category[], linkQuery = '') =>
  categories.map((category) => {
    const [imageUrl = ''] = findRepresentativeProduct(concept, category)?.imageUrls ?? [];
    // Until the image has loaded, the app reserves space for an image that is 1.5 times as wide as it is high.
    const resizedImageUrl = resizeImageUrl(imageUrl, 360, 240);
    // The title of a department can have two lines. All other titles must be short.
    const title = isDepartment(category) ? category.title : getShortTitle(category);
    return withVisibleTitle(createBanner(resizedImageUrl, title, getCategoryPath(category) + linkQuery));
  });

/**
 * Returns the sub-categories of the products. Those with the most products come first. If several titles begin with the
 * same word, such as "Kurtas" and "Kurtas & Kurtis", returns only the largest of these sub-categories.
 */
export function getLargestSubCategoriesWithoutSimilarTitles(products: readonly Product[]) {
  const productCounts = new Map<Category, number>();
  for (const { categories } of products) {
    const [, , subCategory] = categories;
    productCounts.set(subCategory, (productCounts.get(subCategory) ?? 0) + 1);
  }
  const largestFirst = [...productCounts]
    .sort(([, countA], [, countB]) => countB - countA)
    .map(([subCategory]) => subCategory);
  const largestByFirstWord = new Map<string, Category>();
  for (const subCategory of largestFirst) {
    const [firstWord = ''] = subCategory.title.split(' ');
    if (!largestByFirstWord.has(firstWord)) largestByFirstWord.set(firstWord, subCategory);
  }
  return [...largestByFirstWord.values()];
}

export const createDrawingBanner = (drawing: ProductDrawing, title: string, path: string) =>
  withVisibleTitle(createBanner(getDrawingUrl(drawing), title, path));

/** Returns the name of a background for a banner in a row. Neighbouring banners get different backgrounds. */
export const chooseBannerBackground = (bannerIndex: number) =>
  BACKGROUNDS[bannerIndex % BACKGROUNDS.length] ?? 'main';

/**
 * Creates a campaign for each large sub-category of the products. `linkQuery` filters the list of products that a
 * campaign opens.
 */
export const createSubCategoryCampaigns = (products: readonly Product[], linkQuery: string) =>
  getLargestSubCategoriesWithoutSimilarTitles(products).map((subCategory, index) => {
    const subCategoryProducts = products.filter(({ categories }) => categories.includes(subCategory));
    return createCampaign(
      subCategory.title,
      subCategoryProducts,
      `/c/${subCategory.id}${linkQuery}`,
      chooseBannerBackground(index),
    );
  });

export const createHeroBlock = (banners: readonly CmsBanner[]): CmsComponent => ({
  type: 'KVNTabbedBannersComponent',
  layoutType: 'TABBED_BANNER_v2',
  tabbedBanners: banners.map((banner) => ({
    ...banner,
    // The campaign started at midnight. If it started now, each response would differ from the last one, and the app
    // would update the page for no reason.
    startTime: new Date().setHours(0, 0, 0, 0),
    endTime: new Date().setHours(0, 0, 0, 0) + 30 * DAY_MS,
  })),
});

export const createBannerBlock = (gridBanners: CmsBanner[], title?: string): CmsComponent => ({
  type: 'KVNBannerGridComponent',
  layoutType: 'MODULAR_BLOCK_v1',
  title,
  gridBanners,
});

/** Returns the fields of a countdown that ends at midnight. */
const getCountdownFields = () => ({
  timerStartTime: new Date().setHours(0, 0, 0, 0),
  timerEndTime: new Date().setHours(24, 0, 0, 0),
});
/** Adds a countdown to midnight to a banner. The app hides the banner when the countdown ends. */
export const withBannerCountdown = (banner: CmsBanner): CmsBanner => ({
  ...banner,
  showTimer: 'true',
  ...getCountdownFields(),
});

/**
 * Creates a carousel of banners. `responsiveColumn` is the number of visible columns. With 3.5 columns, half of the
 * fourth banner is visible, so that shoppers notice that they can scroll.
 */
export const createCarousel = (
  trendingBanners: CmsBanner[],
  layout: CmsComponent & { responsiveColumn: number },
): CmsComponent => ({
  type: 'KVNTrendingCarouselComponent',
  responsiveRow: 1,
  trendingBanners,
  ...layout,
});

export const createCarouselList = (
  layoutType: string,
  title: string,
  carousels: CmsComponent[],
): CmsComponent => ({
  type: 'KVNCarouseListComponent',
  layoutType,
  title,
  trendingBannerList: carousels,
});

/** Creates tabs with the banners of campaigns. Omits tabs with a single campaign. */
export function createCampaignTabs(shop: Shop, title: string, tabs: readonly [title: string, Campaign[]][]) {
  const carousels = tabs
    .filter(([, campaigns]) => campaigns.length > 1)
    .map(([tabTitle, campaigns]) => {
      // The app shows two banners in each row, so their number must be even.
      const bannerCount = campaigns.length < 4 ? 2 : 4;
      const banners = createBanners(shop, campaigns.slice(0, bannerCount), PORTRAIT_SIZE);
      return createCarousel(banners, { responsiveColumn: 1.5, title: tabTitle });
    });
  return createCarouselList('TAB_GRID', title, carousels);
}

export const createMessageBlock = (layoutType: string, messages: CmsMessage[]): CmsComponent => ({
  type: 'KVNCMSMessageCollectionComponent',
  layoutType,
  messages,
});

/** The city whose warehouse delivers to each region. */
const WAREHOUSE_CITIES = new Map([
  ['NORTH', 'Delhi'],
  ['WEST', 'Mumbai'],
  ['SOUTH', 'Bengaluru'],
  ['EAST', 'Kolkata'],
]);

/**
 * Creates messages about delivery, returns and help. If the shopper's region is known, the first message says from
 * which city their order ships.
 */
export function createServiceMessages(region = '') {
  const createMessage = (drawing: ProductDrawing, title: string, description: string): CmsMessage => ({
    title,
    description,
    images: createMediaList(getDrawingUrl(drawing)),
  });
  const warehouseCity = WAREHOUSE_CITIES.get(region);
  return createMessageBlock('DELIVERY_SHIPPING_MESSAGE_v1', [
    ...(warehouseCity ? [createMessage(['truck', 'green'], 'Near you', `ships from ${warehouseCity}`)] : []),
    createMessage(['truck', 'multicolour'], 'Free delivery', `parcels over ₹${DELIVERY_CHARGES.freeFrom}`),
    createMessage(['returns', 'teal'], '15 days', 'to return your order'),
    createMessage(['help', 'purple'], 'Help by phone', 'every day, 9 am to 9 pm'),
  ]);
}

function toCmsProduct(product: Product): CmsProduct {
  const { code, name, price, wasPrice, badge, categories, brand, imageUrls } = product;
  const [imageUrl = ''] = imageUrls;
  return {
    code,
    name,
    url: getProductPath(product),
    images: [
      ...createMediaList(imageUrl, ['carouselAndroidLower', 'carouselIphone']),
      ...createMediaList(resizeImageUrl(imageUrl, 333, 493), ['carouselRect']),
    ],
    price: { value: price },
    basePrice: { value: wasPrice },
    badges: badge ? [{ badges: { code: badge, title: badge }, visible: true, position: 'leftbottom' }] : [],
    categories: categories.map(({ id }) => ({ code: id })),
    brand: { name: brand },
  };
}

/** Creates a carousel of products. Returns a list with this single block, or an empty list if there are no products. */
export function createProductCarousel(
  title: string,
  products: readonly Product[],
  url: string,
): CmsComponent[] {
  if (!products.length) return [];
  return [
    {
      type: 'KVNProductCarouselComponent',
      title,
      products: keepOnePerStyle(products).slice(0, 10).map(toCmsProduct),
      // Torvo's app shows recommendations with portrait images, so this carousel has them too.
      showRectImg: products[0]?.concept === 'torvo',
      link: { linkName: 'See all', url },
    },
  ];
}
/** Adds a countdown to midnight to a carousel of products. */
export const withCarouselCountdown = (carousel: CmsComponent): CmsComponent => ({
  ...carousel,
  showTimer: true,
  ...getCountdownFields(),
});

/** Creates a block whose content the app requests from one of the backend's APIs. */
export const createApiBlock = (apiName: string): CmsComponent => ({ type: 'KVNAPIComponent', apiName });
/**
 * Creates a block for recommended products. The app requests them from the search service, and finds them by `title`.
 */
export const createRecommendationBlock = (title: string): CmsComponent => ({
  type: 'KVNAPIComponent',
  layoutType: 'UnbxdRecs',
  layoutName: title,
});
