import { settings } from 'build:settings';
import type { ConceptKey } from '../settings';
import type { AppConfig } from './types';

const record = (concept: ConceptKey): AppConfig => ({
  configEnv: 'local',
  message: '',
  url: settings.contacts[concept].storePage,
  lastSupportedBuild: '1',
  config: true,
  mergeCartEnabled: false,
  newImageUrlDomainName: settings.assetsUrl,
});

const records: Readonly<Record<string, AppConfig>> = { auralis: record('auralis'), torvo: record('torvo') };
export const getConceptLocalConfig = (concept = '') => records[concept] ?? (records.auralis as AppConfig);
