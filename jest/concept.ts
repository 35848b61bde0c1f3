import type { ConceptKey } from '@/config/settings';

/** Tests run as Auralis. To test another shop, set BUILD_CONCEPT and load the tested modules again. */
export const BUILD_CONCEPT = (process.env.BUILD_CONCEPT ?? 'auralis') as ConceptKey;
