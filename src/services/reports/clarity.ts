import { BUILD_CONCEPT } from '@/config/build';
import { getMsClarityKey } from '@/config/serviceKeys';
import { setClarityScreen } from '@/platform/clarity';

/** Names the current screen in session recordings, if this build has a key for the recording service. */
export const sendClarityScreenName = (name: string) => {
  if (getMsClarityKey(BUILD_CONCEPT)) setClarityScreen(name);
};
