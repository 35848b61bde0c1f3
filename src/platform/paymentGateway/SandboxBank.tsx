import { type ComponentType, useEffect, useState, useSyncExternalStore } from 'react';
import { importWithRetry } from '../importWithRetry';
import { getOpenBankPage, type OpenBankPage, subscribeToBankPage } from './openBankPage';

/**
 * Shows the page of the sandbox's bank while a payment needs it. The page's code only loads then. Does nothing in
 * builds that use the real payment gateway.
 */
export function SandboxBank() {
  const openPage = useSyncExternalStore(subscribeToBankPage, getOpenBankPage);
  // `lazy` isn't used here, because it shows the page a moment later.
  const [Page, setPage] = useState<ComponentType<OpenBankPage>>();
  useEffect(() => {
    if (openPage)
      void importWithRetry(() => import('./BankPage')).then((module) => setPage(() => module.default));
  }, [openPage]);
  return openPage && Page && <Page key={openPage.address} {...openPage} />;
}
