/** Gives members a special app icon on their phone. */
import { AppIconManager } from '@/platform/appIcon';
import { logForDeveloper } from '@/platform/log';
import { readStoredValue, storeValue } from '../services/storage';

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

/** Sets the member icon for members, and the default icon for others, unless the shopper has chosen another icon. */
export async function reconcileAppIcon(isMember: boolean) {
  const icon = isMember ? 'MemberAppIcon' : DEFAULT_ICON;
  const currentIcon = await getCurrentIcon();
  // If the app has already set this icon and the phone shows another one, the shopper has changed it since.
  const wasAlreadySet = (await readStoredValue(LAST_ICON_KEY)) === icon;
  if (!AppIconManager || currentIcon === icon || wasAlreadySet) return;
  try {
    await AppIconManager.setIcon(isMember ? icon : null);
    await storeValue(LAST_ICON_KEY, icon);
  } catch (error) {
    // The old icon stays until the next start of the app, which tries again.
    logForDeveloper(error);
  }
}
