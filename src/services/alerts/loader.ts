/** The overlay that covers the whole app while the shopper has to wait. `LoaderProvider` displays it. */
import { BUILD_CONCEPT } from '@/config/build';
import { createObservable } from '../observable';

export const LOADER_TYPE = { ACTIVITY_INDICATOR: 'activity_indicator' } as const;

/** Names of the shops for the loader. */
export const CONCEPT = {
  AURALIS: 'auralis',
  TORVO: 'torvofashion',
  NESTERRA: 'nesterra',
  PEMMI: 'pemmi',
} as const;

/** The loader's name of this build's shop. Only Torvo has another name here than in the rest of the code. */
const LOADER_CONCEPT = BUILD_CONCEPT === 'torvo' ? CONCEPT.TORVO : BUILD_CONCEPT;

const createLoaderState = (isLoading: boolean) => ({
  isLoading,
  loaderType: LOADER_TYPE.ACTIVITY_INDICATOR,
  concept: LOADER_CONCEPT,
});

export const observableLoader = createObservable(createLoaderState(false));

/**
 * Shows and hides the overlay. One `hide` is enough, even after several calls of `show`. Workers should use
 * `withLoadingOverlay` instead, which also hides the overlay after an error.
 */
export const Loader = {
  show: () => observableLoader.set(createLoaderState(true)),
  hide: () => observableLoader.set(createLoaderState(false)),
  registerCallback: observableLoader.subscribe,
  getLoadingState: () => observableLoader.get().isLoading,
  getLoaderType: () => observableLoader.get().loaderType,
  getConcept: () => observableLoader.get().concept,
};
