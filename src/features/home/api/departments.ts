import { sendBackendRequest } from '@/services/http';
import type { Category, DepartmentLink } from '../state/departments';

export interface DepartmentTree {
  departments?: DepartmentLink[] | null;
  categories?: Category[] | null;
}

export const getDepartmentsApi = (_: object, { token }: { token: string }) =>
  sendBackendRequest<DepartmentTree>({ version: 'v3', path: ['cmsPage', 'getDepartment'], query: {}, token });
