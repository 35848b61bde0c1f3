import { AppState } from 'react-native';

/** A phone tells of a tapped push a moment before it shows the app, or after. */
const MOMENT = 5000;

/** Tells a tap that has brought the app to the front from one beside the running app. */
export function watchArrivals() {
  let isAway = AppState.currentState === 'background';
  let arrivedAt = Date.now();
  let isTaken = false;
  AppState.addEventListener('change', (state) => {
    // An iPhone's app behind the list of notifications is still the one in front.
    if (state === 'inactive') return;
    if (isAway) arrivedAt = Date.now();
    isAway = state === 'background';
    if (isAway) isTaken = false;
  });
  return {
    /** Whether it was this tap: one alone brings the app to the front. */
    take() {
      if (isTaken) return false;
      isTaken = isAway || Date.now() - arrivedAt < MOMENT;
      return isTaken;
    },
  };
}
