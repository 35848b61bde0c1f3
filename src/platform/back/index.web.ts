/**
 * The browser's Back as a phone's back button. One entry of the page's history stands guard in front of the app:
 * going back uses it up, the listeners are asked, and unless that left the app it is set anew.
 */
type Listener = () => boolean | undefined;

const listeners: Listener[] = [];
let path = '';
let guarded = false;
let popScreen = () => false;

function guard() {
  if (guarded) history.replaceState(null, '', path);
  else history.pushState(null, '', path);
  guarded = true;
}

/** Tells which path stands for the screen shown, for the address bar and a reload, and how to go back by one. */
export function screenShown(shown: string, pop: () => boolean) {
  path = shown;
  popScreen = pop;
  guard();
}

/** The listener added last is asked first; the first that handles a press ends it. */
export const onBack = (listener: Listener) => {
  listeners.push(listener);
  return () => {
    listeners.splice(listeners.lastIndexOf(listener), 1);
  };
};

const dismissals: (() => void)[] = [];

/** What can't be reached any more leaves it to the nearest place around it. */
function focusNear(place: Element | null) {
  if (!(place instanceof HTMLElement)) return;
  place.focus();
  if (document.activeElement !== place) focusNear(place.parentElement);
}

/** For what lies above the screens: Back and the Escape key close it, and the keyboard returns to where it was. */
export const onDismiss = (close: () => void) => {
  const { activeElement: opener } = document;
  dismissals.push(close);
  const stop = onBack(() => {
    close();
    return true;
  });
  return () => {
    stop();
    dismissals.splice(dismissals.lastIndexOf(close), 1);
    // Once what is below can be reached again.
    setTimeout(() => focusNear(opener));
  };
};

// Text fields keep their keys to themselves, unless one comes before them.
globalThis.addEventListener?.(
  'keydown',
  ({ key }) => {
    if (key === 'Escape') dismissals.at(-1)?.();
  },
  true,
);

/** Back to the page that led here. Where there is none, the app stays. */
export function leaveApp() {
  history.go(guarded ? -2 : -1);
  guarded = false;
}

globalThis.addEventListener?.('popstate', () => {
  if (!guarded) return;
  guarded = false;
  const handled = [...listeners].reverse().some((listener) => listener()) || popScreen();
  if (handled) guard();
  else leaveApp();
});
