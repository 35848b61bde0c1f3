/** Remembers which page of the sandbox's bank is open. `SandboxBank` shows that page above the app. */
import type { BankPageEvent } from './types';

export interface BankPageProps {
  address: string;
  /** Closes the page and reports why, for example because the payment is approved. */
  closeAndReport: (event: BankPageEvent) => void;
}

let currentPage: BankPageProps | undefined;
const subscribers = new Set<() => void>();

export const getCurrentBankPage = () => currentPage;
/** Calls the subscriber when a page opens or closes. Returns a function that ends the subscription. */
export const subscribeToBankPage = (subscriber: () => void) => {
  subscribers.add(subscriber);
  return () => {
    subscribers.delete(subscriber);
  };
};

function setCurrentPage(page: BankPageProps | undefined) {
  currentPage = page;
  for (const subscriber of subscribers) subscriber();
}

/**
 * Opens a page of the sandbox's bank. The page closes at its first event, such as a payment. `onEvent` also receives the
 * events after that.
 */
export function openBankPage(address: string, onEvent: (event: BankPageEvent) => void) {
  const page: BankPageProps = {
    address,
    closeAndReport(event) {
      if (currentPage === page) setCurrentPage(undefined);
      onEvent(event);
    },
  };
  setCurrentPage(page);
}
