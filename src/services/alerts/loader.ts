/** The overlay over the whole app while the shopper must wait. `LoaderProvider` draws it. */
import { BUILD_CONCEPT } from '@/config/build';
import { createChannel } from '../channel';

export const LOADER_TYPE = { ACTIVITY_INDICATOR: 'activity_indicator' } as const;

/** The loader's own names of the shops. */
export const CONCEPT = {
  AURALIS: 'auralis',
  TORVO: 'torvofashion',
  NESTERRA: 'nesterra',
  PEMMI: 'pemmi',
} as const;

const stateWhen = (isLoading: boolean) => ({
  isLoading,
  loaderType: LOADER_TYPE.ACTIVITY_INDICATOR,
  concept: BUILD_CONCEPT === 'torvo' ? CONCEPT.TORVO : BUILD_CONCEPT,
});

export const loaderChannel = createChannel(stateWhen(false));

/** Calls are not counted: the last one decides, so every way out of a worker that shows the overlay hides it. */
export const Loader = {
  show: () => loaderChannel.set(stateWhen(true)),
  hide: () => loaderChannel.set(stateWhen(false)),
  registerCallback: loaderChannel.subscribe,
  getLoadingState: () => loaderChannel.get().isLoading,
  getLoaderType: () => loaderChannel.get().loaderType,
  getConcept: () => loaderChannel.get().concept,
};
