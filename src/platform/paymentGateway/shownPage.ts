/** The sandbox's bank is open: the app's frame draws its page above everything. */
import type { BankPageEvent } from './types';

export interface ShownPage {
  address: string;
  tell: (event: BankPageEvent) => void;
}

let shown: ShownPage | undefined;
const watchers = new Set<() => void>();

export const getShownPage = () => shown;
export const watchShownPage = (watcher: () => void) => {
  watchers.add(watcher);
  return () => {
    watchers.delete(watcher);
  };
};

function show(page?: ShownPage) {
  shown = page;
  for (const watcher of watchers) watcher();
}

/** The page closes with the first thing that the bank tells. Whatever it tells after that is passed on too. */
export function openPage(address: string, tell: ShownPage['tell']) {
  const page: ShownPage = {
    address,
    tell(event) {
      if (shown === page) show();
      tell(event);
    },
  };
  show(page);
}
