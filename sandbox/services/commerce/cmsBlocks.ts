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
import { findRepresentativeProduct, onePerStyle } from '../../catalogue';
import type { Campaign } from '../../catalogue/campaigns';
import { createCampaign } from '../../catalogue/generatedCampaigns';
import { type Category, getProductPath, getShortTitle, type Product } from '../../catalogue/products';
import { BACKGROUNDS, type Item } from '../../pictures/scenes';
import type { Shop } from '../../shops';
import { getBannerUrl, getDrawingUrl, getShopVideoUrl } from '../images';

const MS_PER_DAY = 86400000;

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

export const createMedias = (url = '', formats = ['android', 'iphone']): CmsMedia[] =>
  formats.map((format) => ({ format, url }));

const createBanner = (imageUrl: string | undefined, title: string, path: string): CmsBanner => ({
  medias: createMedias(imageUrl),
  linkUrlText: title,
  urlLink: path,
  urlLinkList: [path],
});

/**
 * Size of a banner in points, on a phone that is 390 points wide. Texts in a banner of this size are as large as the
 * page's own texts. The app covers `coveredHeight` at the bottom with other content.
 */
type BannerSize = readonly [width: number, height: number, coveredHeight?: number];
/** Banner sizes. They match the space that the app reserves while banners load. */
export const HERO_SIZE: BannerSize = [390, 332];
export const SQUARE_SIZE: BannerSize = [390, 390];
export const WIDE_SIZE: BannerSize = [390, 180];
export const PORTRAIT_SIZE: BannerSize = [220, 280];

/** Creates banners for campaigns. Their texts are part of the image. */
export const createBanners = (
  { concept }: Shop,
  campaigns: readonly Campaign[],
  [width, height, coveredHeight = 0]: BannerSize,
) =>
  campaigns.map(({ path, ...design }) =>
    createBanner(
      getBannerUrl({ ...design, concept, width, height, coveredHeight: coveredHeight }),
      design.title,
      path,
    ),
  );

/** Creates banners with a video. Until it plays, the app shows the campaign's image. */
export const createVideoBanners = (shop: Shop, campaigns: readonly Campaign[], size: BannerSize) =>
  createBanners(shop, campaigns, size).map(
    (banner): CmsBanner => ({
      ...banner,
      video: true,
      thumbnail: banner.medias?.[0]?.url,
      medias: createMedias(getShopVideoUrl(shop.concept)),
    }),
  );

/** Makes the app show the banner's title below its image. */
const withVisibleTitle = (banner: CmsBanner): CmsBanner => ({ ...banner, bannerTitle: banner.linkUrlText });

const resizeImage = (url = '', width: number, height: number) =>
  url.replace(/^https:\/\/[^/]+/, `$&/cdn-cgi/image/w=${width},h=${height}`);

/**
 * Creates a banner for each category. It shows one of the category's products and the category's name. `query` filters
 * the list that the banner opens.
 */
export const createCategoryBanners = ({ concept }: Shop, categories: readonly Category[], query = '') =>
  categories.map((category) => {
    const { id } = category;
    const isDepartment = !id.includes('-');
    const path = `/${isDepartment ? 'department' : 'c'}/${id}${query}`;
    // The app reserves space with this aspect ratio until it knows the size of the image.
    const imageUrl = resizeImage(findRepresentativeProduct(concept, category)?.pictures[0], 360, 240);
    // Departments have two lines for their titles. All other categories need a short title.
    const title = isDepartment ? category.title : getShortTitle(category);
    return withVisibleTitle(createBanner(imageUrl, title, path));
  });

/**
 * Returns the sub-categories of the products, largest first. If several begin with the same word, such as "Kurtas" and
 * "Kurtas & Kurtis", returns only the largest of them.
 */
export function getLargestCategories(products: readonly Product[]) {
  const counts = new Map<Category, number>();
  for (const { categories } of products) counts.set(categories[2], (counts.get(categories[2]) ?? 0) + 1);
  const sortedCategories = [...counts].sort(([, a], [, b]) => b - a).map(([category]) => category);
  const byFirstWord = new Map<string, Category>();
  for (const category of sortedCategories) {
    const [firstWord = ''] = category.title.split(' ');
    if (!byFirstWord.has(firstWord)) byFirstWord.set(firstWord, category);
  }
  return [...byFirstWord.values()];
}

export const createDrawingBanner = (item: Item, title: string, path: string) =>
  withVisibleTitle(createBanner(getDrawingUrl(item), title, path));

/** Returns a background colour for the banner at this position, so that neighbouring banners have different colours. */
export const getBackgroundAt = (index: number) => BACKGROUNDS[index % BACKGROUNDS.length] ?? 'main';

/**
 * Creates a campaign for each sub-category of the products, largest first. `query` filters the lists that they open.
 */
export const createCategoryCampaigns = (products: readonly Product[], query: string) =>
  getLargestCategories(products).map((category, index) => {
    const categoryProducts = products.filter(({ categories }) => categories.includes(category));
    return createCampaign(
      category.title,
      categoryProducts,
      `/c/${category.id}${query}`,
      getBackgroundAt(index),
    );
  });

export const createHeroBlock = (banners: readonly CmsBanner[]): CmsComponent => ({
  type: 'KVNTabbedBannersComponent',
  layoutType: 'TABBED_BANNER_v2',
  tabbedBanners: banners.map((banner) => ({
    ...banner,
    // The campaign starts at midnight instead of now. Otherwise, each response would differ from the last one, and the
    // app would update the page for no reason.
    startTime: new Date().setHours(0, 0, 0, 0),
    endTime: new Date().setHours(0, 0, 0, 0) + 30 * MS_PER_DAY,
  })),
});

export const createBannerBlock = (gridBanners: CmsBanner[], title?: string): CmsComponent => ({
  type: 'KVNBannerGridComponent',
  layoutType: 'MODULAR_BLOCK_v1',
  title,
  gridBanners,
});

const getTodayTimer = () => ({
  timerStartTime: new Date().setHours(0, 0, 0, 0),
  timerEndTime: new Date().setHours(24, 0, 0, 0),
});
/** Adds a countdown to midnight to a banner. At midnight, the app hides the banner. */
export const withBannerCountdown = (banner: CmsBanner): CmsBanner => ({
  ...banner,
  showTimer: 'true',
  ...getTodayTimer(),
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
  trendingBannerList: CmsComponent[],
): CmsComponent => ({ type: 'KVNCarouseListComponent', layoutType, title, trendingBannerList });

/** Creates tabs with campaigns. Each tab shows two or four banners. A tab with only one campaign is left out. */
export function createTabs(shop: Shop, title: string, tabs: readonly [title: string, Campaign[]][]) {
  const carousels = tabs
    .filter(([, campaigns]) => campaigns.length > 1)
    .map(([tabTitle, campaigns]) => {
      const bannerCount = campaigns.length < 4 ? 2 : 4;
      const banners = createBanners(shop, campaigns.slice(0, bannerCount), PORTRAIT_SIZE);
      return createCarousel(banners, { responsiveColumn: 1.5, title: tabTitle });
    });
  return createCarouselList('TAB_GRID', title, carousels);
}

export const createMessages = (layoutType: string, messages: CmsMessage[]): CmsComponent => ({
  type: 'KVNCMSMessageCollectionComponent',
  layoutType,
  messages,
});

/** Cities with a warehouse. The keys are the regions that the warehouses deliver to. */
const WAREHOUSE_CITIES = new Map([
  ['NORTH', 'Delhi'],
  ['WEST', 'Mumbai'],
  ['SOUTH', 'Bengaluru'],
  ['EAST', 'Kolkata'],
]);

/**
 * Creates the messages about delivery, returns and help. If the shopper's region is known, another message says where
 * their order ships from.
 */
export function createServiceMessages(region = '') {
  const createMessage = (item: Item, title: string, description: string): CmsMessage => ({
    title,
    description,
    images: createMedias(getDrawingUrl(item)),
  });
  const city = WAREHOUSE_CITIES.get(region);
  return createMessages('DELIVERY_SHIPPING_MESSAGE_v1', [
    ...(city ? [createMessage(['truck', 'green'], 'Near you', `ships from ${city}`)] : []),
    createMessage(['truck', 'multicolour'], 'Free delivery', `parcels over ₹${DELIVERY_CHARGES.freeFrom}`),
    createMessage(['returns', 'teal'], '15 days', 'to return your order'),
    createMessage(['help', 'purple'], 'Help by phone', 'every day, 9 am to 9 pm'),
  ]);
}

const toCmsProduct = (product: Product): CmsProduct => ({
  code: product.code,
  name: product.name,
  url: getProductPath(product),
  images: [
    ...createMedias(product.pictures[0], ['carouselAndroidLower', 'carouselIphone']),
    ...createMedias(resizeImage(product.pictures[0], 333, 493), ['carouselRect']),
  ],
  price: { value: product.price },
  basePrice: { value: product.wasPrice },
  badges: product.badge
    ? [{ badges: { code: product.badge, title: product.badge }, visible: true, position: 'leftbottom' }]
    : [],
  categories: product.categories.map(({ id }) => ({ code: id })),
  brand: { name: product.brand },
});

/** Creates a block with a carousel of products. Returns it in a list, which is empty if there are no products. */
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
      products: onePerStyle(products).slice(0, 10).map(toCmsProduct),
      // In Torvo, the app shows recommendations with portrait images too.
      showRectImg: products[0]?.concept === 'torvo',
      link: { linkName: 'See all', url },
    },
  ];
}
/** Adds a countdown to midnight above a carousel of products. */
export const withSaleCountdown = (block: CmsComponent): CmsComponent => ({
  ...block,
  showTimer: true,
  ...getTodayTimer(),
});

/** Creates a block whose content the app requests from the named API. */
export const createApiBlock = (apiName: string): CmsComponent => ({ type: 'KVNAPIComponent', apiName });
/** Creates a block for the recommendations with this title, which the app requests from the search service. */
export const createRecommendationBlock = (title: string): CmsComponent => ({
  type: 'KVNAPIComponent',
  layoutType: 'UnbxdRecs',
  layoutName: title,
});
