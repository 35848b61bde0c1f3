import { BUILD_CONCEPT } from '@/config/build';
import { getMsClarityKey } from '@/config/serviceKeys';
import { setClarityScreen } from '@/platform/clarity';

export const sendClarityScreenName = (name: string) => {
  if (getMsClarityKey(BUILD_CONCEPT)) setClarityScreen(name);
};
