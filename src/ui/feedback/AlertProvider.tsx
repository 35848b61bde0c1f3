import type { ReactNode } from 'react';
import { Platform } from 'react-native';
import { AlertDialog } from './AlertDialog';
import { ToastView } from './ToastView';
import { useAlert } from './useAlert';

/** Draws above the screens what `AlertManager` has to say. A phone draws its dialogs itself. */
export function AlertProvider({ children }: { children: ReactNode }) {
  const { stripData, currentAlert } = useAlert();
  return (
    <>
      {children}
      {stripData && <ToastView key={stripData.id} toast={stripData} />}
      {Platform.OS === 'web' && currentAlert && <AlertDialog dialog={currentAlert} />}
    </>
  );
}
