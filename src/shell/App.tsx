/** The root of the app: the frame that every screen runs inside. */
import { useEffect, useLayoutEffect, useState } from 'react';
import { Provider } from 'react-redux';
import { Bank } from '@/platform/paymentGateway/Bank';
import { LoaderProvider } from '@/ui/feedback/LoaderProvider';
import { loadFonts } from '@/ui/theme/fonts';
import { useChannel } from '../services/useChannel';
import { createLinkIntake } from './linkIntake';
import { StackWrappedApp } from './StackWrappedApp';
import { startServices } from './startServices';
import { createStore } from './store';
import { triggerConfigApi } from './useConfigurationGate';

const { store, persistor } = createStore();
// The splash waits for the answer: ask before anything is drawn.
triggerConfigApi(store.dispatch);
const intake = createLinkIntake();
// The splash has no text.
persistor.whenReady(loadFonts);

export function App({ initialDeeplink }: { initialDeeplink?: string }) {
  const links = useChannel(intake.links);
  const [isRestored, setRestored] = useState(false);
  // Before the effects of what is drawn inside, whose reports need the services.
  useLayoutEffect(() => startServices(intake, initialDeeplink), [initialDeeplink]);
  useEffect(() => persistor.whenReady(() => setRestored(true)), []);
  return (
    <Provider store={store}>
      <LoaderProvider>
        <StackWrappedApp {...links} isRestored={isRestored} setUrlRef={intake.setUrlRef} />
      </LoaderProvider>
      <Bank />
    </Provider>
  );
}
