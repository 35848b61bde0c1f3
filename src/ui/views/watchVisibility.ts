/** Finds out which views are visible on a phone. */
import { Dimensions, type View } from 'react-native';

const CHECK_INTERVAL_MS = 200;

const visibilityChecks = new Set<() => void>();
let timer: ReturnType<typeof setInterval> | undefined;

/**
 * Calls `onChange` whenever the view becomes visible or hidden, and returns a function that stops this. Up to `margin`
 * points outside the window, the view still counts as visible. `isPageFocused` checks whether the view's page is in
 * front, because a covered page is laid out like a visible one.
 */
export function watchVisibility(
  view: View,
  margin: number,
  onChange: (isVisible: boolean) => void,
  isPageFocused: () => boolean,
) {
  let wasVisible = false;
  const update = (isVisible: boolean) => {
    if (isVisible !== wasVisible) onChange(isVisible);
    wasVisible = isVisible;
  };
  const check = () => {
    if (!isPageFocused()) return update(false);
    view.measureInWindow((x, y, width, height) => {
      const isWatched = visibilityChecks.has(check);
      if (!isWatched) return;
      const window = Dimensions.get('window');
      const isInWindowWidth = x < window.width + margin && x + width > -margin;
      const isInWindowHeight = y < window.height + margin && y + height > -margin;
      update(width * height > 0 && isInWindowWidth && isInWindowHeight);
    });
  };
  visibilityChecks.add(check);
  // React Native has no event for a view that moves on the screen, so a timer measures all watched views.
  timer ??= setInterval(() => {
    for (const checkView of visibilityChecks) checkView();
  }, CHECK_INTERVAL_MS);

  return () => {
    visibilityChecks.delete(check);
    if (visibilityChecks.size) return;
    clearInterval(timer);
    timer = undefined;
  };
}
