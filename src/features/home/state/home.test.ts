import {
  getLiveOrderStatusResponse,
  getSegmentationBannerResponse,
  liveOrderStatusSuccess,
  resetLiveOrderStatus,
  resetSegmentationBanner,
  segmentationBannerSuccess,
} from '@/features/content/state/homeWidgets';
import { toApiFailure } from '@/services/http';
import { getStateAfter, type Transition } from '../../../../jest/state';
import {
  departmentPageFailure,
  departmentPageInit,
  departmentPageSuccess,
  getDepartmentSlotsById,
} from './departmentPages';
import {
  departmentsFailure,
  getDepartmentSheets,
  getDepartmentsDataResponse,
  hideDepartmentSheets,
  markCategorySheetShown,
  showCategorySheet,
  storeCategories,
  storeDepartments,
} from './departments';
import { getHomePageState, homePageFailure, homePageSuccess, setHomePageReloadFlag } from './homePage';

const noConnection = toApiFailure(new Error());
const page = { slots: [{ slotId: 'hero' }] };
const women = departmentPageSuccess({ did: 'women', ...page });
const lists = [storeDepartments([{ title: 'Beds' }]), storeCategories([{ title: 'Living' }])];

test.each<Transition>([
  [
    "if a reload of the home page fails, the old content stays, and the page isn't reloaded again",
    [homePageSuccess(page), setHomePageReloadFlag(true), homePageFailure(noConnection)],
    getHomePageState,
    { data: page, fetching: false, fetched: true, error: noConnection, shouldReloadPage: false },
  ],
  [
    "slots that haven't changed keep their old objects when the home page is loaded again",
    [homePageSuccess(page), homePageSuccess({ slots: [{ slotId: 'new' }, { slotId: 'hero' }] })],
    (state) => getHomePageState(state).data.slots?.map((slot) => slot === page.slots[0]),
    [false, true],
  ],
  [
    'after a reset, the order status looks as if it had never been requested',
    [liveOrderStatusSuccess({ trackURL: '/track' }), resetLiveOrderStatus()],
    getLiveOrderStatusResponse,
    { data: {}, fetching: false, fetched: false, error: null },
  ],
  [
    'after a reset, the banner looks as if it had been loaded',
    [segmentationBannerSuccess({ trendingBannerList: [] }), resetSegmentationBanner()],
    getSegmentationBannerResponse,
    { data: {}, fetching: false, fetched: true, error: false },
  ],
  [
    'a loaded department stays available if another one fails to load',
    [women, departmentPageInit({ did: 'kids' }), departmentPageFailure({ did: 'kids', ...noConnection })],
    (state) => getDepartmentSlotsById(state, 'women'),
    { hero: { slotId: 'hero' } },
  ],
  [
    'departments stay when the categories are stored after them',
    lists,
    getDepartmentsDataResponse,
    {
      departments: [{ title: 'Beds' }],
      categories: [{ title: 'Living' }],
      fetching: false,
      fetched: true,
      error: false,
    },
  ],
  [
    'an error removes departments and categories',
    [...lists, departmentsFailure(noConnection)],
    getDepartmentsDataResponse,
    {
      departments: [],
      categories: [],
      fetching: false,
      fetched: true,
      error: noConnection,
    },
  ],
  [
    'the app remembers that it has shown the category sheet after the sheet was closed',
    [showCategorySheet(), markCategorySheetShown(), hideDepartmentSheets()],
    getDepartmentSheets,
    { ...getStateAfter().showDeptModelReducer, isShownUhpModel: true },
  ],
])('%s', (_, actions, select, expected) => {
  expect(select(getStateAfter(...actions))).toEqual(expected);
});
