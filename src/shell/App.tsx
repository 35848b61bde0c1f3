/** The root of the app: the frame that every screen runs inside. */
import { type ReactNode, useEffect, useState } from 'react';
import { Provider } from 'react-redux';
import { LoaderProvider } from '@/ui/feedback/LoaderProvider';
import { loadFonts } from '@/ui/theme/fonts';
import { useChannel } from '../services/useChannel';
import { createLinkIntake } from './linkIntake';
import { StackWrappedApp } from './StackWrappedApp';
import { startServices } from './startServices';
import { createStore } from './store';

const { store, persistor } = createStore();
const intake = createLinkIntake();
loadFonts();

/** Draws nothing until the stored slices are back: what mounts inside may rely on them. */
function PersistGate({ children }: { children: ReactNode }) {
  const [ready, setReady] = useState(persistor.isReady);
  useEffect(() => persistor.whenReady(() => setReady(true)), []);
  return ready ? children : null;
}

export function App({ initialDeeplink }: { initialDeeplink?: string }) {
  const links = useChannel(intake.links);
  useEffect(() => startServices(intake, initialDeeplink), [initialDeeplink]);
  return (
    <Provider store={store}>
      <PersistGate>
        <LoaderProvider>
          <StackWrappedApp {...links} setUrlRef={intake.setUrlRef} />
        </LoaderProvider>
      </PersistGate>
    </Provider>
  );
}
