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
    'after a failed reload, the old home page stays and no further reload is due',
    [uberHomePageSuccess(page), setHomePageReloadFlag(true), uberHomePageFailure(noConnection)],
    uberHomePageResponse,
    { data: page, fetching: false, fetched: true, error: noConnection, shouldReloadPage: false },
  ],
  [
    'unchanged slots of a new home page keep their old records',
    [uberHomePageSuccess(page), uberHomePageSuccess({ slots: [{ slotId: 'new' }, { slotId: 'hero' }] })],
    (state) => uberHomePageResponse(state).data.slots?.map((slot) => slot === page.slots[0]),
    [false, true],
  ],
  [
    'after a reset, the order status counts as never requested',
    [getLiveOrderStatusSuccess({ trackURL: '/track' }), resetLiveOrderStatus()],
    getliveOrderStatusResponse,
    { data: {}, fetching: false, fetched: false, error: null },
  ],
  [
    'after a reset, the banner counts as loaded',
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
