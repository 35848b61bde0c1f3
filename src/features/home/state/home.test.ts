import {
  getLiveOrderStatusSuccess,
  getliveOrderStatusResponse,
  getSegmentationBannerResponse,
  getSegmentationBannerSuccess,
  resetLiveOrderStatus,
  resetSegmentationBannerData,
} from '@/features/content/state/homeWidgets';
import { toApiFailure } from '@/services/http';
import { getStateAfter, type Transition } from '../../../../jest/state';
import {
  departmentPageFailure,
  departmentPageInit,
  departmentPageSuccess,
  departmentSlotResponse,
} from './departmentPages';
import {
  categoryRequestSuccess,
  departmentRequestFailure,
  getDepartmentsDataResponse,
  getShowUHPDeptModel,
  hideDepartmentModel,
  PDPcategoryRequestSuccess,
  setShownUHPModel,
  showUHPDepartmentModel,
} from './departments';
import {
  setHomePageReloadFlag,
  uberHomePageFailure,
  uberHomePageResponse,
  uberHomePageSuccess,
} from './homePage';

const noConnection = toApiFailure(new Error());
const page = { slots: [{ slotId: 'hero' }] };
const women = departmentPageSuccess({ did: 'women', ...page });
const lists = [PDPcategoryRequestSuccess([{ title: 'Beds' }]), categoryRequestSuccess([{ title: 'Living' }])];

test.each<Transition>([
  [
    "if a reload of the home page fails, the old content stays, and the page isn't reloaded again",
    [uberHomePageSuccess(page), setHomePageReloadFlag(true), uberHomePageFailure(noConnection)],
    uberHomePageResponse,
    { data: page, fetching: false, fetched: true, error: noConnection, shouldReloadPage: false },
  ],
  [
    "slots that haven't changed keep their old objects when the home page is loaded again",
    [uberHomePageSuccess(page), uberHomePageSuccess({ slots: [{ slotId: 'new' }, { slotId: 'hero' }] })],
    (state) => uberHomePageResponse(state).data.slots?.map((slot) => slot === page.slots[0]),
    [false, true],
  ],
  [
    'after a reset, the order status looks as if it had never been requested',
    [getLiveOrderStatusSuccess({ trackURL: '/track' }), resetLiveOrderStatus()],
    getliveOrderStatusResponse,
    { data: {}, fetching: false, fetched: false, error: null },
  ],
  [
    'after a reset, the banner looks as if it had been loaded',
    [getSegmentationBannerSuccess({ trendingBannerList: [] }), resetSegmentationBannerData()],
    getSegmentationBannerResponse,
    { data: {}, fetching: false, fetched: true, error: false },
  ],
  [
    'a loaded department stays available if another one fails to load',
    [women, departmentPageInit({ did: 'kids' }), departmentPageFailure({ did: 'kids', ...noConnection })],
    (state) => departmentSlotResponse(state, 'women'),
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
    [...lists, departmentRequestFailure(noConnection)],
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
    [showUHPDepartmentModel(), setShownUHPModel(), hideDepartmentModel()],
    getShowUHPDeptModel,
    { ...getStateAfter().showDeptModelReducer, isShownUhpModel: true },
  ],
])('%s', (_, actions, select, expected) => {
  expect(select(getStateAfter(...actions))).toEqual(expected);
});
