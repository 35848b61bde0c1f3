import { useEffect, useLayoutEffect, useState } from 'react';
import { Provider } from 'react-redux';
import { SandboxBank } from '@/platform/paymentGateway/SandboxBank';
import { LoaderProvider } from '@/ui/feedback/LoaderProvider';
import { loadFonts } from '@/ui/theme/fonts';
import { useObservable } from '../services/useObservable';
import { AppContent } from './AppContent';
import { createDeepLinkHandler } from './deepLinkHandler';
import { startServices } from './startServices';
import { createStore } from './store';
import { dispatchConfigRequest } from './useVersionCheck';

const { store, persistor } = createStore();
// The configuration is requested before anything is rendered, because the splash screen waits for the response.
dispatchConfigRequest(store.dispatch);
const deepLinkHandler = createDeepLinkHandler();
// The fonts can wait, because the splash screen shows no text.
persistor.whenReady(loadFonts);

/** Root component of the app. It starts the store and the services, and wraps every screen. */
export function App({ initialDeeplink }: { initialDeeplink?: string }) {
  const links = useObservable(deepLinkHandler.links);
  const [isRestored, setRestored] = useState(false);
  // The services must start before the components inside send reports in their own effects. So use a layout effect,
  // which runs earlier.
  useLayoutEffect(() => startServices(deepLinkHandler, initialDeeplink), [initialDeeplink]);
  useEffect(() => persistor.whenReady(() => setRestored(true)), []);
  return (
    <Provider store={store}>
      <LoaderProvider>
        <AppContent {...links} isRestored={isRestored} setLastLink={deepLinkHandler.setLastLink} />
      </LoaderProvider>
      {/* Only shows something in the sandbox: the page of the shopper's bank during a payment. */}
      <SandboxBank />
    </Provider>
  );
}
