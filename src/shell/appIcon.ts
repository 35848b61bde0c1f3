/** Gives members a special app icon on their phone. */
import { AppIconManager } from '@/platform/appIcon';
import { logForDeveloper } from '@/platform/log';
import { getKey, setKey } from '../services/storage';

const LAST_ICON_KEY = 'alternate_icon';
const DEFAULT_ICON = 'Default';

/** Returns the name of the current icon, or undefined if the phone doesn't report it. */
export async function getCurrentIcon() {
  if (!AppIconManager) return DEFAULT_ICON;
  return AppIconManager.getIcon().then(
    (name) => name ?? DEFAULT_ICON,
    () => undefined,
  );
}

/**
 * Sets the member icon for members, and the default icon for others. If the right icon was set before and the phone now
 * shows another one, the shopper has chosen that, and it stays.
 */
export async function reconcileAppIcon(isMember: boolean) {
  const icon = isMember ? 'MemberAppIcon' : DEFAULT_ICON;
  const [currentIcon, lastSetIcon] = [await getCurrentIcon(), await getKey(LAST_ICON_KEY)];
  if (!AppIconManager || currentIcon === icon || lastSetIcon === icon) return;
  try {
    await AppIconManager.setIcon(isMember ? icon : null);
    await setKey(LAST_ICON_KEY, icon);
  } catch (error) {
    logForDeveloper(error);
    // The old icon stays, and the next start of the app tries again.
  }
}
