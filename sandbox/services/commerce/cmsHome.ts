/** The home page of each shop, from top to bottom. */
import type { CmsPage } from '@/features/home/state/cmsPage';
import { settings } from '../../../settings/sandbox';
import { catalogue } from '../../catalogue';
import { type Campaign, campaigns } from '../../catalogue/campaigns';
import type { Category } from '../../catalogue/products';
import { ofBrand, ofCategory, productsBy, showcase } from '../../catalogue/showcase';
import type { Shop } from '../../shops';
import {
  cards,
  films,
  groundAt,
  HERO,
  heroes,
  inPairs,
  kindsOf,
  messages,
  posters,
  promises,
  rail,
  recommended,
  shelves,
  sign,
  slotsOf,
  stack,
  tabs,
  UPRIGHT,
  untilMidnight,
  WIDE,
  widget,
} from './cmsBlocks';

/** Members see their own banner, and others what they are missing. */
const membership = ({ programme }: Shop, isMember: boolean): Campaign[] =>
  programme
    ? [
        {
          title: isMember ? `Your ${programme} prices are in` : `Join ${programme}`,
          line: isMember ? 'Lower on thousands of things' : 'A year of better prices',
          ground: isMember ? 'deep' : 'pale',
          items: [['gift', 'multicolour']],
          path: '/enroll/membership',
        },
      ]
    : [];

const CARD_OFFER: Campaign = {
  title: 'The Kelvara card',
  line: '5% back in all four shops',
  ground: 'deep',
  items: [['purse', 'red']],
  path: '/help',
};

const SERVICES = [
  sign(['truck', 'multicolour'], 'Track an order', '/my-account/orders'),
  sign(['handbag', 'tan brown'], 'Click & Collect', '/my-account/clickAndCollect'),
  sign(['gift', 'multicolour'], 'Help & returns', '/help'),
];

/** What the money is well spent on. */
function under(shop: Shop, budget: number) {
  const worth = catalogue[shop.concept].products.filter(({ price }) => price > budget / 2 && price <= budget);
  const offers = inPairs(kindsOf(worth))
    .slice(0, 6)
    .map((kind, at) => ({
      ...ofCategory(shop.concept, kind, groundAt(at)),
      path: `/c/${kind.id}?price=0,${budget}`,
    }));
  return cards(posters(shop, offers, UPRIGHT), 1.5, { title: `Under ₹${budget.toLocaleString('en-IN')}` });
}

function shelf(shop: Shop, { id, title, children }: Category) {
  const kinds = children.flatMap((category) => category.children);
  return cards(shelves(shop, kinds), 3.5, { title, link: { url: `/department/${id}` } });
}

function social({ concept }: Shop): Campaign[] {
  const { socialMedia, socialMediaLink } = settings.contacts[concept];
  return [
    { title: 'Instagram', line: `@${socialMedia.instagram}`, path: socialMediaLink.instagram },
    { title: 'Facebook', line: `@${socialMedia.facebook}`, path: socialMediaLink.facebook },
  ].map((network, at) => ({ ...network, ground: groundAt(at), items: [] }));
}

export function homePage(shop: Shop, segments: readonly string[], region?: string): CmsPage {
  const { concept, pale } = shop;
  const { departments, products } = catalogue[concept];
  const week = campaigns[concept];
  const programme = membership(shop, segments.includes('MEMBERSHIP'));
  const newest = products.toSorted((one, other) => one.age - other.age);
  const latest = {
    ...showcase('New this week', newest, `/c/${departments[0]?.id}?q=:index:recent-products`, 'pale'),
    // The rest of the picture lies behind the buttons.
    items: newest.slice(0, 1).map(({ item }) => item),
  };
  const corners = week.brands.map(({ name }) => ofBrand(concept, name));
  const slot = slotsOf(`${concept}in-HomePage-uberhome-mobile-v2-`);
  return {
    slots: [
      slot('DepartmentCarousel', [cards(shelves(shop, departments), 4.5)]),
      slot('HeaderStrip', [
        messages('PROMO_MESSAGE_v1', [{ description: week.strip.text, link: { url: week.strip.path } }]),
      ]),
      slot('HeroBanner', [heroes(posters(shop, week.heroes, HERO))]),
      slot('MemberBanner', [stack(posters(shop, programme, WIDE))]),
      slot('LiveOrder', [widget('LiveOrderStatusAPI')]),
      slot('Basket', [widget('CartAPI')]),
      slot('Promises', [promises(region)]),
      slot('PromoStrip', [stack(posters(shop, [week.today], WIDE).map(untilMidnight))]),
      slot('SegmentBanner', [widget('SegmentBannerAPI')]),
      slot('RecentSearches', [{ type: 'KVNTagsComponent', title: 'Look again' }]),
      slot('CategoriesCallout', [
        cards(shelves(shop, kindsOf(products).slice(0, 6)), 3, {
          responsiveRow: 2,
          title: 'Everyone’s favourites',
        }),
      ]),
      slot('TopPicks', [recommended('Top picks')]),
      slot('PromoStrip2', [stack(posters(shop, [CARD_OFFER], WIDE))]),
      slot('PromoWidget1', [
        cards(posters(shop, [latest], HERO), 1, {
          isFullScreen: true,
          urlLinkDetails: departments
            .slice(0, 4)
            .map(({ id, title }) => ({ title, url: `/department/${id}` })),
        }),
      ]),
      slot('PromoWidget2', [cards(films(shop, [week.film], HERO), 1)]),
      slot('Coupons', [widget('SegmentPromotionsAPI')]),
      slot('PromoWidget3', [
        tabs(
          'TAB_GRID',
          'Good things on a budget',
          week.budgets.map((budget) => under(shop, budget)),
        ),
      ]),
      slot('Offers', [stack(posters(shop, week.offers, WIDE), 'Offers of the week')]),
      slot('PromoWidget4', [cards(posters(shop, corners, UPRIGHT), 1.5, { title: 'Corners worth a visit' })]),
      ...corners.slice(0, 1).map(({ title, path }) =>
        slot('Corner', rail(`Loved from ${title}`, productsBy(concept, title), path), {
          type: 'KVNSisComponent',
          bgColor: pale,
        }),
      ),
      slot('Shelves', [
        tabs(
          'LIST_CAROUSEL',
          'Every shelf',
          departments.slice(0, 2).map((department) => shelf(shop, department)),
        ),
      ]),
      slot('BestSellers', [recommended('Best')]),
      slot('OurBenefits', [cards(SERVICES, 3)]),
      slot('SocialMediaLinks', [
        cards(posters(shop, social(shop), [220, 130]), 2, { title: 'Come say hello' }),
      ]),
    ],
  };
}
