import { userReducer } from './state/user';

export const slices = { userReducer };
export const watchers = [];
