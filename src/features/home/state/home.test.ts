import {
  getLiveOrderStatusSuccess,
  getliveOrderStatusResponse,
  getSegmentationBannerResponse,
  getSegmentationBannerSuccess,
  resetLiveOrderStatus,
  resetSegmentationBannerData,
} from '@/features/content/state/homeWidgets';
import { toApiFailure } from '@/services/http';
import { stateAfter, type Transition } from '../../../../jest/state';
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
    'a failed reload is not tried again, and the home page stays',
    [uberHomePageSuccess(page), setHomePageReloadFlag(true), uberHomePageFailure(noConnection)],
    uberHomePageResponse,
    { data: page, fetching: false, fetched: true, error: noConnection, shouldReloadPage: false },
  ],
  [
    'what is the same on a new home page stays the same record',
    [uberHomePageSuccess(page), uberHomePageSuccess({ slots: [{ slotId: 'new' }, { slotId: 'hero' }] })],
    (state) => uberHomePageResponse(state).data.slots?.map((slot) => slot === page.slots[0]),
    [false, true],
  ],
  [
    'an order that was cleared has never been asked for',
    [getLiveOrderStatusSuccess({ trackURL: '/track' }), resetLiveOrderStatus()],
    getliveOrderStatusResponse,
    { data: {}, fetching: false, fetched: false, error: null },
  ],
  [
    'a banner that was cleared counts as answered',
    [getSegmentationBannerSuccess({ trendingBannerList: [] }), resetSegmentationBannerData()],
    getSegmentationBannerResponse,
    { data: {}, fetching: false, fetched: true, error: false },
  ],
  [
    'a department opened before is there at once, whatever became of others',
    [women, departmentPageInit({ did: 'kids' }), departmentPageFailure({ did: 'kids', ...noConnection })],
    (state) => departmentSlotResponse(state, 'women'),
    { hero: { slotId: 'hero' } },
  ],
  [
    'departments and categories come one by one',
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
    'departments and categories go together',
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
    'the categories offered on the home page are known to have been offered',
    [showUHPDepartmentModel(), setShownUHPModel(), hideDepartmentModel()],
    getShowUHPDeptModel,
    { ...stateAfter().showDeptModelReducer, isShownUhpModel: true },
  ],
])('%s', (_, actions, look, expected) => {
  expect(look(stateAfter(...actions))).toEqual(expected);
});
