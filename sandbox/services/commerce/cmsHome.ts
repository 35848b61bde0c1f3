/** The home page of each shop. */
import type { CmsPage } from '@/features/content/state/cmsPage';
import { settings } from '../../../settings/sandbox';
import { catalogue } from '../../catalogue';
import { type Campaign, campaigns } from '../../catalogue/campaigns';
import { chooseHomeBrandProducts } from '../../catalogue/carouselProducts';
import { createBrandCampaign, createNewProductsCampaign } from '../../catalogue/generatedCampaigns';
import type { Category } from '../../catalogue/products';
import type { Shop } from '../../shops';
import {
  createApiBlock,
  createBannerBlock,
  createBanners,
  createCampaignTabs,
  createCarousel,
  createCarouselList,
  createCategoryBanners,
  createDrawingBanner,
  createHeroBlock,
  createMessageBlock,
  createProductCarousel,
  createRecommendationBlock,
  createServiceMessages,
  createSlotBuilder,
  createSubCategoryCampaigns,
  createVideoBanners,
  getLargestSubCategoriesWithoutSimilarTitles,
  HERO_SIZE,
  PORTRAIT_SIZE,
  SQUARE_SIZE,
  WIDE_SIZE,
  withBannerCountdown,
} from './cmsBlocks';
import { formatRupees } from './products/price';

/** Size of a banner on which the app shows two rows of buttons. The lowest 130 points stay empty for them. */
const SIZE_WITH_BUTTONS = [390, 400, 130] as const;

/**
 * Creates a campaign that invites shoppers to become members, or reminds members of their lower prices. Returns no
 * campaign for Pemmi, which has no membership.
 */
function createMembershipCampaigns({ membershipName }: Shop, isMember: boolean): Campaign[] {
  if (!membershipName) return [];
  const text = isMember
    ? { title: `Your ${membershipName} prices are in`, subtitle: 'Lower prices, all year' }
    : { title: `Join ${membershipName}`, subtitle: 'A year of better prices' };
  return [
    {
      ...text,
      background: isMember ? 'deep' : 'pale',
      items: [['memberCard', 'multicolour']],
      path: '/enroll/membership',
    },
  ];
}

const KELVARA_CARD_CAMPAIGN: Campaign = {
  title: 'The Kelvara card',
  subtitle: '5% back in all four shops',
  background: 'deep',
  items: [['paymentCard', 'teal']],
  path: '/kelvaracard',
};

const SERVICE_BANNERS = [
  createDrawingBanner(['truck', 'multicolour'], 'Track an order', '/my-account/orders'),
  createDrawingBanner(['gift', 'multicolour'], 'Your points', '/my-account/loyalty'),
  createDrawingBanner(['help', 'purple'], 'Help & returns', '/help'),
];

/** Creates a tab for the products that cost between 40% and 100% of the budget. */
function createBudgetTab({ concept }: Shop, budget: number): [title: string, Campaign[]] {
  const lowestPrice = Math.round(budget * 0.4);
  const products = catalogue[concept].products.filter(({ price }) => price >= lowestPrice && price <= budget);
  const title = `Under ${formatRupees(budget)}`;
  return [title, createSubCategoryCampaigns(products, `?price=${lowestPrice},${budget}`)];
}

function createDepartmentCarousel(shop: Shop, { id, title, children }: Category) {
  const subcategories = children.flatMap((category) => category.children);
  return createCarousel(createCategoryBanners(shop, subcategories), {
    responsiveColumn: 3.5,
    title,
    link: { url: `/department/${id}` },
  });
}

function createSocialMediaCampaigns({ concept }: Shop): Campaign[] {
  const { socialMedia, socialMediaLink } = settings.contacts[concept];
  return [
    {
      title: 'Instagram',
      subtitle: `@${socialMedia.instagram}`,
      background: 'main',
      items: [['camera', 'multicolour']],
      // Whole URLs, because these pages are on other websites.
      path: socialMediaLink.instagram,
    },
    {
      title: 'Facebook',
      subtitle: `@${socialMedia.facebook}`,
      background: 'deep',
      items: [['speech', 'multicolour']],
      path: socialMediaLink.facebook,
    },
  ];
}

/**
 * Creates the home page. The app shows its slots from top to bottom.
 * @param segments groups that the shopper belongs to, such as "MEMBERSHIP"
 * @param region region of the shopper's pincode, such as "SOUTH"
 */
export function createHomePage(shop: Shop, segments: readonly string[], region?: string): CmsPage {
  const { concept, colours } = shop;
  const { departments, products } = catalogue[concept];
  const { heroes, strip, today, video, budgets, offers, brands } = campaigns[concept];
  const membership = createMembershipCampaigns(shop, segments.includes('MEMBERSHIP'));
  const newArrivals = departments
    .slice(0, 1)
    .map((department) => createNewProductsCampaign(concept, department, 'pale'));
  const brandCampaigns = brands.map(({ name }) => createBrandCampaign(concept, name));
  const createSlot = createSlotBuilder(`${concept}in-HomePage-uberhome-mobile-v2-`);
  return {
    slots: [
      createSlot('DepartmentCarousel', [
        createCarousel(createCategoryBanners(shop, departments), { responsiveColumn: 4.5 }),
      ]),
      createSlot('HeaderStrip', [
        createMessageBlock('PROMO_MESSAGE_v1', [{ description: strip.text, link: { url: strip.path } }]),
      ]),
      createSlot('HeroBanner', [createHeroBlock(createBanners(shop, heroes, HERO_SIZE))]),
      createSlot('MemberBanner', [createBannerBlock(createBanners(shop, membership, WIDE_SIZE))]),
      createSlot('LiveOrder', [createApiBlock('LiveOrderStatusAPI')]),
      createSlot('Basket', [createApiBlock('CartAPI')]),
      createSlot('Promises', [createServiceMessages(region)]),
      createSlot('PromoStrip', [
        createBannerBlock(createBanners(shop, [today], WIDE_SIZE).map(withBannerCountdown)),
      ]),
      createSlot('SegmentBanner', [createApiBlock('SegmentBannerAPI')]),
      createSlot('RecentSearches', [{ type: 'KVNTagsComponent', title: 'Your Recent Searches' }]),
      createSlot('CategoriesCallout', [
        createCarousel(
          createCategoryBanners(shop, getLargestSubCategoriesWithoutSimilarTitles(products).slice(0, 6)),
          {
            responsiveColumn: 3,
            responsiveRow: 2,
            title: 'Everyone’s Favourites',
          },
        ),
      ]),
      createSlot('TopPicks', [createRecommendationBlock('Top picks')]),
      createSlot('PromoStrip2', [createBannerBlock(createBanners(shop, [KELVARA_CARD_CAMPAIGN], WIDE_SIZE))]),
      createSlot('PromoWidget1', [
        createCarousel(createBanners(shop, newArrivals, SIZE_WITH_BUTTONS), {
          responsiveColumn: 1,
          title: 'Shop By Department',
          isFullScreen: true,
          urlLinkDetails: departments
            .slice(0, 4)
            .map(({ id, title }) => ({ title, url: `/department/${id}` })),
        }),
      ]),
      createSlot('PromoWidget2', [
        createCarousel(createVideoBanners(shop, [video], SQUARE_SIZE), { responsiveColumn: 1 }),
      ]),
      createSlot('Coupons', [createApiBlock('SegmentPromotionsAPI')]),
      createSlot('PromoWidget3', [
        createCampaignTabs(
          shop,
          'Small Prices, Big Finds',
          budgets.map((budget) => createBudgetTab(shop, budget)),
        ),
      ]),
      createSlot('Offers', [createBannerBlock(createBanners(shop, offers, WIDE_SIZE), 'This Week’s Offers')]),
      createSlot('PromoWidget4', [
        createCarousel(createBanners(shop, brandCampaigns, PORTRAIT_SIZE), {
          responsiveColumn: 1.5,
          title: 'Brands We Love',
        }),
      ]),
      createSlot('Shelves', [
        createCarouselList(
          'LIST_CAROUSEL',
          'Browse Departments',
          departments.slice(0, 2).map((department) => createDepartmentCarousel(shop, department)),
        ),
      ]),
      createSlot('BestSellers', [createRecommendationBlock('Best')]),
      ...brandCampaigns.slice(0, 1).map(({ title, path }) =>
        createSlot(
          'Corner',
          createProductCarousel(`${title} Favourites`, chooseHomeBrandProducts(concept), path),
          {
            type: 'KVNSisComponent',
            bgColor: colours.pale,
          },
        ),
      ),
      createSlot('OurBenefits', [createCarousel(SERVICE_BANNERS, { responsiveColumn: 3 })]),
      createSlot('SocialMediaLinks', [
        createCarousel(createBanners(shop, createSocialMediaCampaigns(shop), [220, 130]), {
          responsiveColumn: 2,
          title: 'Come Say Hello',
        }),
      ]),
    ],
  };
}
