import type { ReactNode } from 'react';
import { Platform } from 'react-native';
import { AlertDialog } from './AlertDialog';
import { ToastView } from './ToastView';
import { useCurrentAlerts } from './useCurrentAlerts';

/** Shows the messages of `AlertManager` above the screens. Only browsers need its dialogs: phones have their own. */
export function AlertProvider({ children }: { children: ReactNode }) {
  const { stripData, currentAlert } = useCurrentAlerts();
  return (
    <>
      {children}
      {stripData && <ToastView key={stripData.id} toast={stripData} />}
      {Platform.OS === 'web' && currentAlert && <AlertDialog dialog={currentAlert} />}
    </>
  );
}
