import { commerceRequest } from '@/services/http';
import type { Category, TreeEntry } from '../state/departments';

export interface DepartmentTree {
  departments?: TreeEntry[] | null;
  categories?: Category[] | null;
}

export const getDepartmentsApi = (_: object, { token }: { token: string }) =>
  commerceRequest<DepartmentTree>({ version: 'v3', path: ['cmsPage', 'getDepartment'], query: {}, token });
