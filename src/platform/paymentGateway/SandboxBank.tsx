import { type ComponentType, useEffect, useState, useSyncExternalStore } from 'react';
import { importWithRetry } from '../importWithRetry';
import { type BankPageProps, getCurrentBankPage, subscribeToBankPage } from './openBankPage';

/**
 * Shows the page of the sandbox's bank during a payment, and only loads its code then. Does nothing in builds that use
 * the real payment gateway.
 */
export function SandboxBank() {
  const bankPage = useSyncExternalStore(subscribeToBankPage, getCurrentBankPage);
  // `lazy` isn't used here, because it shows the page a moment later.
  const [BankPage, setBankPage] = useState<ComponentType<BankPageProps>>();
  useEffect(() => {
    if (bankPage)
      void importWithRetry(() => import('./BankPage')).then((module) => setBankPage(() => module.default));
  }, [bankPage]);
  return bankPage && BankPage && <BankPage key={bankPage.address} {...bankPage} />;
}
