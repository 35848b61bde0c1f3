import { BUILD_CONCEPT } from '@/config/build';
import { getMsClarityKey } from '@/config/serviceKeys';
import { setClarityScreen } from '@/platform/clarity';

/** Sends the name of the current screen to the session recording, if this build has a key for the recording service. */
export const sendClarityScreenName = (name: string) => {
  if (getMsClarityKey(BUILD_CONCEPT)) setClarityScreen(name);
};
