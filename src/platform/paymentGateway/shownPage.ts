/** The sandbox's bank is open: the app's frame draws its page above everything. */
import type { BankPageEvent } from './types';

export interface ShownPage {
  address: string;
  tell: (event: BankPageEvent) => void;
}

let currentPage: ShownPage | undefined;
const subscribers = new Set<() => void>();

export const getShownPage = () => currentPage;
export const subscribeToBankPage = (watcher: () => void) => {
  subscribers.add(watcher);
  return () => {
    subscribers.delete(watcher);
  };
};

function setPage(page?: ShownPage) {
  currentPage = page;
  for (const watcher of subscribers) watcher();
}

/** The page closes with the first thing that the bank tells. Whatever it tells after that is passed on too. */
export function openBankPage(address: string, tell: ShownPage['tell']) {
  const page: ShownPage = {
    address,
    tell(event) {
      if (currentPage === page) setPage();
      tell(event);
    },
  };
  setPage(page);
}
