import { type ComponentType, useEffect, useState, useSyncExternalStore } from 'react';
import { importWithRetry } from '../importWithRetry';
import { type BankPageProps, getCurrentBankPage, subscribeToBankPage } from './openBankPage';

/**
 * Shows the page of the sandbox's bank during a payment, and only loads its code then. Does nothing in builds that use
 * the real payment gateway.
 */
export function SandboxBank() {
  const openedPage = useSyncExternalStore(subscribeToBankPage, getCurrentBankPage);
  // `lazy` isn't used here, because it shows the page a moment later.
  const [LoadedBankPage, setLoadedBankPage] = useState<ComponentType<BankPageProps>>();
  useEffect(() => {
    if (!openedPage) return;
    void importWithRetry(() => import('./BankPage')).then((module) =>
      setLoadedBankPage(() => module.default),
    );
  }, [openedPage]);
  return openedPage && LoadedBankPage && <LoadedBankPage key={openedPage.address} {...openedPage} />;
}
