/** Members see the shop's member icon on their phone. */
import { AppIconManager } from '@/platform/appIcon';
import { logForDeveloper } from '@/platform/log';
import { getKey, setKey } from '../services/storage';

const LAST_SET = 'alternate_icon';
const DEFAULT = 'Default';

/** The name of the icon in use; nothing when the phone doesn't say. */
export async function getCurrentIcon() {
  if (!AppIconManager) return DEFAULT;
  return AppIconManager.getIcon().then(
    (name) => name ?? DEFAULT,
    () => undefined,
  );
}

/** Switches only when both the phone's icon and the one set last differ: a shopper's own choice stays. */
export async function reconcileAppIcon(isMember: boolean) {
  const wanted = isMember ? 'MemberAppIcon' : DEFAULT;
  const [current, last] = [await getCurrentIcon(), await getKey(LAST_SET)];
  if (!AppIconManager || current === wanted || last === wanted) return;
  try {
    await AppIconManager.setIcon(isMember ? wanted : null);
    await setKey(LAST_SET, wanted);
  } catch (error) {
    logForDeveloper(error);
    // The old icon stays, and the next start tries again.
  }
}
