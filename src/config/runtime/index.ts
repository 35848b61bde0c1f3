/** The configuration that each shop is packaged with. It stands in for whatever the remote file lacks. */
import { type ConceptKey, perConcept } from '../settings';
import { baseConfig } from './base';
import { shopDifferences } from './shops';
import type { FullConfig } from './types';

const isRecord = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Lays one record over another, object by object; a list counts as one value. */
function overlaid(below: object, above: object): object {
  const result = new Map<string, unknown>(Object.entries(below));
  for (const [key, value] of Object.entries(above)) {
    const old = result.get(key);
    result.set(key, isRecord(old) && isRecord(value) ? overlaid(old, value) : value);
  }
  return Object.fromEntries(result);
}

const records = perConcept(
  (concept) => overlaid(baseConfig(concept), shopDifferences[concept]) as FullConfig,
);

const isConcept = (key: string): key is ConceptKey => Object.hasOwn(records, key);

/** The record itself, not a copy; that of Auralis for a key that is no shop's. */
export const getConceptLocalConfig = (concept = '') => records[isConcept(concept) ? concept : 'auralis'];
