import type { ConceptKey } from '@/config/settings';

/** Tests run as Auralis; one that needs another shop sets BUILD_CONCEPT and loads the modules anew. */
export const BUILD_CONCEPT = (process.env.BUILD_CONCEPT ?? 'auralis') as ConceptKey;
