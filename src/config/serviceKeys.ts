/** Returns the keys and ids of external services for a shop. If a key is empty, the shop doesn't use the service. */
import { settings } from 'build:settings';
import { type ConceptKey, getServiceKeysForBuild, type ServiceKeyRecord } from './settings';

const serviceKeys = getServiceKeysForBuild(settings);

type Group = keyof ServiceKeyRecord;

export const getServiceKeys = (
  concept: ConceptKey | '',
  group: Group | '',
): Readonly<Record<string, string | undefined>> =>
  (concept && group && serviceKeys?.[concept]?.[group]) || {};

const createKeyGetter =
  <Name extends Group>(group: Name, field: string & keyof NonNullable<ServiceKeyRecord[Name]>) =>
  (concept: ConceptKey | '') =>
    getServiceKeys(concept, group)[field] ?? '';

export const getUnbxdApiKey = createKeyGetter('unbxd', 'ubdAK');
export const getUnbxdSiteKey = createKeyGetter('unbxd', 'ubdSK');
export const getGoogleMapKey = createKeyGetter('google', 'gmpKy');
export const getGoogleGaTrackingId = createKeyGetter('google', 'gaTkgID');
export const getGoogleGtmTrackingId = createKeyGetter('google', 'gmTkgID');
export const getFacebookAppId = createKeyGetter('f', 'appId');
export const getReCaptchaSecretKey = createKeyGetter('reCaptcha', 'scrtky');
export const getReCaptchaSiteKey = createKeyGetter('reCaptcha', 'stKy');
export const getChatGptKey = createKeyGetter('chatGpt', 'key');
export const getMoengageKey = createKeyGetter('mgK', 'k');
export const getBranchKey = createKeyGetter('branch', 'k');
export const getMsClarityKey = createKeyGetter('msClarity', 'k');

/** Names under which the web shop uses this code. */
export { getServiceKeys as getConfig };
