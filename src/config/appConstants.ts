/** Names and texts that several features share. */
import { settings } from 'build:settings';

/** Each names an API caller in its failures, for workers that must tell their steps apart. */
export const CREATE_TOKEN_API_METHOD_NAME = 'tokenApi';
export const REACT_CONFIG_API_METHOD_NAME = 'configApi';

export const GUEST_USER = 'GUEST_USER';
export const LOGGED_IN_USER = 'LOGGED_IN_USER';
export const GET_GEOUSERSEGMENT_API_METHOD_NAME = 'get Geo User Segment Api';

/** Base of every picture that the shops' own pages use; ends in "/". */
export const DEFAULT_ASSETS_URL = settings.assetsUrl;
