/** State of the shop's departments, and of the sheets that show them on the home page and the product page. */

import { createSelector } from 'reselect';
import { DEPARTMENT, SHOW_DEPT_MODEL } from '@/config/actionTypes';
import type { ApiFailure } from '@/services/http';
import { createSliceWithActions } from '@/services/slices/plainSlice';
import { RESPONSE_RECEIVED } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface DepartmentLink {
  title?: string;
  url?: string;
  image?: string;
}

export interface Category extends DepartmentLink {
  subCategories?: DepartmentLink[];
}

interface DepartmentsState {
  fetching: boolean;
  fetched: boolean;
  error: null | false | ApiFailure;
  departments: DepartmentLink[];
  categories: Category[];
}

const NO_DEPARTMENTS: DepartmentsState = {
  fetching: false,
  fetched: false,
  error: null,
  departments: [],
  categories: [],
};

export const departmentsStart = () => ({ type: DEPARTMENT.START });

/** Departments and categories are stored by separate actions, because a response may contain only one of them. */
const departmentsSlice = createSliceWithActions(NO_DEPARTMENTS, {
  getDepartmentRequestInit: [
    DEPARTMENT.INIT,
    (state) => ({ ...state, fetching: true, fetched: false, error: false }),
  ],
  PDPcategoryRequestSuccess: [
    DEPARTMENT.PDPDEPARTMENTSDATA,
    (state, departments: DepartmentLink[]) => ({ ...state, ...RESPONSE_RECEIVED, departments }),
  ],
  categoryRequestSuccess: [
    DEPARTMENT.UPDATECATEGORIES,
    (state, categories: Category[]) => ({ ...state, ...RESPONSE_RECEIVED, categories }),
  ],
  departmentRequestFailure: [
    DEPARTMENT.REJECTED,
    (_state, error: ApiFailure) => ({ ...NO_DEPARTMENTS, fetched: true, error }),
  ],
});
export const getDepartmentsReducer = departmentsSlice.reducer;
export const {
  getDepartmentRequestInit: departmentsInit,
  PDPcategoryRequestSuccess: storeDepartments,
  categoryRequestSuccess: storeCategories,
  departmentRequestFailure: departmentsFailure,
} = departmentsSlice.actions;

export const getDepartmentsDataResponse = (state: RootState) => state.getDepartmentsReducer;
export const departmentTree = {
  init: departmentsInit,
  start: departmentsStart,
  // `useRequest` needs the content in a field called `data`.
  read: createSelector(getDepartmentsDataResponse, (data) => ({ ...data, data })),
};

interface DepartmentSheets {
  /** Whether the sheet on the product page is open. */
  showPDPModel: boolean;
  /** Whether the sheet on the home page is open. */
  showUHPModel: boolean;
  /** Whether the sheet on the home page has already been opened. It only opens once until the app starts again. */
  isShownUhpModel: boolean;
}

const setFlags = (flags: Partial<DepartmentSheets>) => (state: DepartmentSheets) => ({ ...state, ...flags });

const departmentSheetsSlice = createSliceWithActions(
  { showPDPModel: false, showUHPModel: false, isShownUhpModel: false },
  {
    showDepartmentModel: [SHOW_DEPT_MODEL.SHOWPDPMODEL, setFlags({ showPDPModel: true })],
    showUHPDepartmentModel: [SHOW_DEPT_MODEL.SHOWUHPMODEL, setFlags({ showUHPModel: true })],
    hideDepartmentModel: [SHOW_DEPT_MODEL.HIDE, setFlags({ showPDPModel: false, showUHPModel: false })],
    setShownUHPModel: [SHOW_DEPT_MODEL.SETSHOWUHPMODEL, setFlags({ isShownUhpModel: true })],
  },
);
export const showDeptModelReducer = departmentSheetsSlice.reducer;
export const {
  showDepartmentModel: showDepartmentSheet,
  showUHPDepartmentModel: showCategorySheet,
  hideDepartmentModel: hideDepartmentSheets,
  setShownUHPModel: markCategorySheetShown,
} = departmentSheetsSlice.actions;

export const getDepartmentSheets = (state: RootState) => state.showDeptModelReducer;

/** Names under which the web shop uses this code. */
export {
  departmentsFailure as departmentRequestFailure,
  departmentsInit as getDepartmentRequestInit,
  departmentsStart as departmentDataRequest,
  getDepartmentSheets as getShowUHPDeptModel,
  hideDepartmentSheets as hideDepartmentModel,
  markCategorySheetShown as setShownUHPModel,
  showCategorySheet as showUHPDepartmentModel,
  showDepartmentSheet as showDepartmentModel,
  storeCategories as categoryRequestSuccess,
  storeDepartments as PDPcategoryRequestSuccess,
};
