/** The pages below the home page: departments, the corners of brands, and the tabs of the category page. */
import type { CmsPage } from '@/features/home/state/cmsPage';
import { catalogue, productsIn } from '../../catalogue';
import type { Category, Product } from '../../catalogue/products';
import { ofBrand, ofCategory, productsBy } from '../../catalogue/showcase';
import type { Shop } from '../../shops';
import { brandPicture } from '../pictures';
import {
  cards,
  groundAt,
  HERO,
  heroes,
  inPairs,
  kindsOf,
  medias,
  messages,
  posters,
  promises,
  rail,
  recommended,
  saleToday,
  shelves,
  slotsOf,
  stack,
  tabs,
  UPRIGHT,
  untilMidnight,
  WIDE,
} from './cmsBlocks';

const reduced = (products: readonly Product[]) => products.filter(({ price, wasPrice }) => price < wasPrice);

const listOf = (titles: readonly string[]) => new Intl.ListFormat('en-IN').format(titles);

/** Shows its slots only where their ids are those that the app expects. */
export function departmentPage(shop: Shop, department: Category): CmsPage {
  const { concept } = shop;
  const { id, title, children } = department;
  const products = productsIn(concept, department);
  const kinds = children.flatMap((category) => category.children);
  const campaigns = children.map((category, at) => ofCategory(concept, category, groundAt(at)));
  const brands = [...new Set(products.map(({ brand }) => brand))]
    .slice(0, 4)
    .map((brand, at) => ({ ...ofBrand(concept, brand), ground: groundAt(at) }));
  const slot = slotsOf(`${concept}in-${concept === 'nesterra' ? 'DepartmentPage' : 'DeptPage'}-${id}-v2-`);
  return {
    pageId: `${id}departmentpage-v2`,
    slots: [
      slot('Section0ASlot', [cards(shelves(shop, kinds), 4.5)]),
      slot('Section1ASlot', [
        messages('PAGE_INFO_v1', [
          { title, description: `${listOf(children.map((one) => one.title))}, all in one place.` },
        ]),
      ]),
      slot('MainBannerSlot', [heroes(posters(shop, [ofCategory(concept, department), ...campaigns], HERO))]),
      slot('Section2ASlot', [promises()]),
      slot(
        'Section3ASlot',
        rail('Now for less', reduced(products), `/c/${id}?discount=10,100`).map(saleToday),
      ),
      slot('Section3BSlot', [cards(posters(shop, brands, UPRIGHT), 1.5, { title: `Brands in ${title}` })]),
      slot('Section3CSlot', [recommended('Top sellers')]),
      ...children.map((category, at) =>
        slot(
          `Section3${'DEFGH'[at]}Slot`,
          rail(category.title, productsIn(concept, category), `/c/${category.id}`),
        ),
      ),
      slot('Section3QSlot', [stack(posters(shop, campaigns, WIDE), 'Keep looking')]),
    ],
  };
}

/** A brand's corner. */
export function shopInShop(shop: Shop, brand: string): CmsPage {
  const { concept, pale } = shop;
  const products = productsBy(concept, brand);
  const onlyBrand = `?q=${encodeURIComponent(`:manufacturerName_uFilter:${brand}`)}`;
  const kinds = kindsOf(products).map((kind, at) => ({
    ...ofCategory(concept, kind, groundAt(at)),
    path: `/c/${kind.id}${onlyBrand}`,
  }));
  const campaign = ofBrand(concept, brand);
  const everything = { ...campaign, path: `/search?q=${encodeURIComponent(brand)}` };
  const today = { ...everything, title: 'Only today', line: `${brand} for less`, items: [] };
  const slot = slotsOf(`${concept}in${campaign.path.replaceAll('/', '-')}-`);
  return {
    logo: medias(brandPicture(brand)),
    slots: [
      slot('Section0Slot', [cards(shelves(shop, kindsOf(products), onlyBrand), 3.5)]),
      slot('HeroBannerSlot', [heroes(posters(shop, [everything, ...kinds.slice(0, 2)], HERO))]),
      slot('FavouritesSlot', rail(`Loved from ${brand}`, products, everything.path), { bgColor: pale }),
      slot('TodaySlot', [stack(posters(shop, [today], WIDE).map(untilMidnight))]),
      slot('PricesSlot', [
        tabs('TAB_GRID', 'Pick a shelf', [
          cards(posters(shop, inPairs(kinds).slice(0, 4), UPRIGHT), 1.5, { title: 'Most loved' }),
          cards(posters(shop, inPairs(kinds).slice(4, 8), UPRIGHT), 1.5, { title: 'Also there' }),
        ]),
      ]),
      slot('SaleSlot', rail('Now for less', reduced(products), everything.path).map(saleToday)),
    ],
  };
}

/** Names the tabs of the category page. */
export const categoryTabs = ({ concept }: Shop): CmsPage => {
  const buttons = catalogue[concept].departments.map(({ id, title }) => ({ deptName: title, url: `/${id}` }));
  const slot = slotsOf(`${concept}in-PrelandingPage-`);
  return { slots: [slot('Tabs', [cards([{ buttons }], 1)])] };
};

export function categoryTab(shop: Shop, { id, title, children }: Category): CmsPage {
  const slot = slotsOf(`${shop.concept}in-Shop-${id}-`);
  const all = { description: `Everything in ${title}`, link: { url: `/department/${id}` } };
  return {
    slots: [
      ...children.map((category) =>
        slot(category.title, [cards(shelves(shop, category.children), 3, { title: category.title })]),
      ),
      slot('All', [messages('PROMO_MESSAGE_v1', [all])]),
    ],
  };
}

/** For searches that found nothing. */
export const emptySearchPage = (shop: Shop): CmsPage => {
  const slot = slotsOf(`${shop.concept}in-emptySearchPage-`);
  return { slots: [slot('Departments', [cards(shelves(shop, catalogue[shop.concept].departments), 3)])] };
};
