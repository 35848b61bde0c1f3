/** Pages of departments and brands, the tabs of the category page, and the page for searches without results. */
import type { CmsPage } from '@/features/content/state/cmsPage';
import { catalogue, getProductsIn } from '../../catalogue';
import type { Campaign } from '../../catalogue/campaigns';
import {
  chooseBrandProducts,
  chooseDepartmentProducts,
  getDiscountedProducts,
} from '../../catalogue/carouselProducts';
import {
  createBrandCampaign,
  createCategoryCampaign,
  createNewProductsCampaign,
  findProductsByBrand,
} from '../../catalogue/generatedCampaigns';
import type { Category } from '../../catalogue/products';
import type { Shop } from '../../shops';
import { getBrandLogoUrl } from '../images';
import {
  chooseBannerBackground,
  createBannerBlock,
  createBanners,
  createCampaignTabs,
  createCarousel,
  createCategoryBanners,
  createHeroBlock,
  createMediaList,
  createMessageBlock,
  createProductCarousel,
  createRecommendationBlock,
  createServiceMessages,
  createSlotBuilder,
  createSubCategoryCampaigns,
  getLargestSubCategoriesWithoutSimilarTitles,
  HERO_SIZE,
  PORTRAIT_SIZE,
  SQUARE_SIZE,
  WIDE_SIZE,
  withBannerCountdown,
  withCarouselCountdown,
} from './cmsBlocks';

/** Query that limits a list of products to those with a discount of at least 10%. */
const DISCOUNT_QUERY = 'discount=10,100';

const joinTitles = (titles: readonly string[]) => new Intl.ListFormat('en-IN').format(titles);

/** Creates the page of a department. The app ignores slots whose IDs it doesn't know, so these IDs are fixed. */
export function createDepartmentPage(shop: Shop, department: Category): CmsPage {
  const { concept } = shop;
  const { id, title, children } = department;
  const products = getProductsIn(concept, department);
  const subcategories = children.flatMap((category) => category.children);
  const categoryCampaigns = children.map((category, index) =>
    createCategoryCampaign(concept, category, chooseBannerBackground(index)),
  );
  const brands = new Set(products.map(({ brand }) => brand));
  const brandCampaigns = [...brands].slice(0, 4).map((brand, index) => ({
    ...createBrandCampaign(concept, brand),
    background: chooseBannerBackground(index),
  }));
  const { discounted, byCategory } = chooseDepartmentProducts(concept, department);
  // The app expects another page name in the IDs of Nesterra's slots.
  const pageName = concept === 'nesterra' ? 'DepartmentPage' : 'DeptPage';
  const createSlot = createSlotBuilder(`${concept}in-${pageName}-${id}-v2-`);
  return {
    pageId: `${id}departmentpage-v2`,
    slots: [
      createSlot('Section0ASlot', [
        createCarousel(createCategoryBanners(shop, subcategories), { responsiveColumn: 3.5 }),
      ]),
      createSlot('Section1ASlot', [
        createMessageBlock('PAGE_INFO_v1', [
          {
            title,
            description: `${joinTitles(children.map((child) => child.title))}, all in one place.`,
          },
        ]),
      ]),
      createSlot('MainBannerSlot', [
        createHeroBlock(
          createBanners(
            shop,
            [createNewProductsCampaign(concept, department, 'accent'), ...categoryCampaigns],
            SQUARE_SIZE,
          ),
        ),
      ]),
      createSlot('Section2ASlot', [createServiceMessages()]),
      createSlot('Section3ASlot', [
        createCarousel(createBanners(shop, brandCampaigns, PORTRAIT_SIZE), {
          responsiveColumn: 1.5,
          title: 'Top Brands',
        }),
      ]),
      createSlot('Section3BSlot', [createRecommendationBlock('Top sellers')]),
      createSlot(
        'Section3CSlot',
        createProductCarousel('Now For Less', discounted, `/c/${id}?${DISCOUNT_QUERY}`).map(
          withCarouselCountdown,
        ),
      ),
      // The slots 3D to 3H have a carousel for each category.
      ...children.map((category, index) =>
        createSlot(
          `Section3${'DEFGH'[index]}Slot`,
          createProductCarousel(category.title, byCategory[index] ?? [], `/c/${category.id}`),
        ),
      ),
      createSlot('Section3QSlot', [
        createBannerBlock(createBanners(shop, categoryCampaigns, WIDE_SIZE), 'Keep Exploring'),
      ]),
    ],
  };
}

export function createBrandPage(shop: Shop, brand: string): CmsPage {
  const { concept, colours } = shop;
  const products = findProductsByBrand(concept, brand);
  const brandQuery = `?q=${encodeURIComponent(`:manufacturerName_uFilter:${brand}`)}`;
  const categoryCampaigns = createSubCategoryCampaigns(products, brandQuery);
  const { bestsellers, discounted } = chooseBrandProducts(concept, brand);
  const campaign = createBrandCampaign(concept, brand);
  const allProductsPath = `/search?q=${encodeURIComponent(brand)}`;
  const salePath = `${allProductsPath}&${DISCOUNT_QUERY}`;
  const saleCampaign: Campaign = {
    title: 'Today only',
    subtitle: `Lower prices for ${brand}`,
    // The brand's main banner is on the same page, so this one has another colour.
    background: campaign.background === 'deep' ? 'main' : 'deep',
    items: [],
    path: salePath,
  };
  const createSlot = createSlotBuilder(`${concept}in${campaign.path.replaceAll('/', '-')}-`);
  return {
    logo: createMediaList(getBrandLogoUrl(brand)),
    slots: [
      createSlot('Section0Slot', [
        createCarousel(
          createCategoryBanners(shop, getLargestSubCategoriesWithoutSimilarTitles(products), brandQuery),
          {
            responsiveColumn: 3.5,
          },
        ),
      ]),
      createSlot('HeroBannerSlot', [
        createHeroBlock(
          createBanners(
            shop,
            [{ ...campaign, path: allProductsPath }, ...categoryCampaigns.slice(0, 2)],
            HERO_SIZE,
          ),
        ),
      ]),
      createSlot(
        'FavouritesSlot',
        createProductCarousel(`${brand} Favourites`, bestsellers, allProductsPath),
        {
          bgColor: colours.pale,
        },
      ),
      createSlot(
        'TodaySlot',
        discounted.length
          ? [createBannerBlock(createBanners(shop, [saleCampaign], WIDE_SIZE).map(withBannerCountdown))]
          : [],
      ),
      createSlot('PricesSlot', [
        createCampaignTabs(shop, 'Shop By Category', [
          ['Most loved', categoryCampaigns],
          [
            'On sale',
            createSubCategoryCampaigns(getDiscountedProducts(products), `${brandQuery}&${DISCOUNT_QUERY}`),
          ],
        ]),
      ]),
      createSlot(
        'SaleSlot',
        createProductCarousel('Now For Less', discounted, salePath).map(withCarouselCountdown),
      ),
    ],
  };
}

/** Creates the category page's tabs, one for each department. The app requests the content of each tab separately. */
export const createCategoryTabs = ({ concept }: Shop): CmsPage => {
  const buttons = catalogue[concept].departments.map(({ id, title }) => ({ deptName: title, url: `/${id}` }));
  const createSlot = createSlotBuilder(`${concept}in-PrelandingPage-`);
  return { slots: [createSlot('Tabs', [createCarousel([{ buttons }], { responsiveColumn: 1 })])] };
};

export function createCategoryTabContent(shop: Shop, { id, title, children }: Category): CmsPage {
  const createSlot = createSlotBuilder(`${shop.concept}in-Shop-${id}-`);
  const departmentLink = { description: `Everything in ${title}`, link: { url: `/department/${id}` } };
  return {
    slots: [
      ...children.map((category) =>
        createSlot(category.title, [
          createCarousel(createCategoryBanners(shop, category.children), {
            responsiveColumn: 3,
            title: category.title,
          }),
        ]),
      ),
      createSlot('All', [createMessageBlock('PROMO_MESSAGE_v1', [departmentLink])]),
    ],
  };
}

/** Creates the content that the app shows below a search without results. */
export const createEmptySearchPage = (shop: Shop): CmsPage => {
  const createSlot = createSlotBuilder(`${shop.concept}in-emptySearchPage-`);
  return {
    slots: [
      createSlot('Departments', [
        createCarousel(createCategoryBanners(shop, catalogue[shop.concept].departments), {
          responsiveColumn: 3,
        }),
      ]),
    ],
  };
};
