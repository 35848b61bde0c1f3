import { type ComponentType, useEffect, useState, useSyncExternalStore } from 'react';
import { loadCode } from '../loadCode';
import { getShownPage, type ShownPage, subscribeToBankPage } from './shownPage';

/**
 * Shows the page of the sandbox's bank while a payment needs it. The page's code only loads then. Does nothing in
 * builds that use the real payment gateway.
 */
export function Bank() {
  const openPage = useSyncExternalStore(subscribeToBankPage, getShownPage);
  // `lazy` isn't used here, because it shows the page a moment later.
  const [Page, setPage] = useState<ComponentType<ShownPage>>();
  useEffect(() => {
    if (openPage) void loadCode(() => import('./BankPage')).then((module) => setPage(() => module.default));
  }, [openPage]);
  return openPage && Page && <Page key={openPage.address} {...openPage} />;
}
