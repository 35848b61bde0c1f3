/** The configuration that is built into the app. It is used for all settings that are missing in the remote file. */
import { type ConceptKey, createValuePerConcept } from '../settings';
import { createFallbackConfig } from './base';
import { shopOverrides } from './shopOverrides';
import type { FullConfig } from './types';

/** Like `isRecord` in `services/records`, which can't be used here, because services import the configuration. */
const isRecord = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Returns a copy of the record with the changes, also in nested records. Lists aren't merged, but replaced. */
function mergeDeep(base: object, changes: object): object {
  const result = new Map<string, unknown>(Object.entries(base));
  for (const [key, value] of Object.entries(changes)) {
    const oldValue = result.get(key);
    result.set(key, isRecord(oldValue) && isRecord(value) ? mergeDeep(oldValue, value) : value);
  }
  return Object.fromEntries(result);
}

const configurations = createValuePerConcept(
  (concept) => mergeDeep(createFallbackConfig(concept), shopOverrides[concept]) as FullConfig,
);

const isConcept = (key: string): key is ConceptKey => Object.hasOwn(configurations, key);

/** Returns a shop's built-in configuration. For an unknown shop, returns that of Auralis. Don't change the result. */
export const getConceptLocalConfig = (concept = '') =>
  configurations[isConcept(concept) ? concept : 'auralis'];
