import { sendBackendRequest } from '@/services/http';
import type { Category, DepartmentLink } from '../state/departments';

export interface DepartmentTree {
  departments?: DepartmentLink[] | null;
  categories?: Category[] | null;
}

export const fetchDepartments = (_: object, { token }: { token: string }) =>
  sendBackendRequest<DepartmentTree>({ version: 'v3', path: ['cmsPage', 'getDepartment'], query: {}, token });

/** Names under which the web shop uses this code. */
export { fetchDepartments as getDepartmentsApi };
