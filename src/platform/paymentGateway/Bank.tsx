import { type ComponentType, useEffect, useState, useSyncExternalStore } from 'react';
import { loadCode } from '../loadCode';
import { getShownPage, type ShownPage, subscribeToBankPage } from './shownPage';

/** Nothing until a payment in a sandbox build opens the bank's page, whose code comes by then. */
export function Bank() {
  const shown = useSyncExternalStore(subscribeToBankPage, getShownPage);
  // Not `lazy`, which keeps everybody waiting for a moment longer than the code does.
  const [Page, setPage] = useState<ComponentType<ShownPage>>();
  useEffect(() => {
    if (shown) void loadCode(() => import('./BankPage')).then((module) => setPage(() => module.default));
  }, [shown]);
  return shown && Page && <Page key={shown.address} {...shown} />;
}
