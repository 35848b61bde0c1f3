/** Notifications and analytics of the app platform. */
import { record } from '../recorder';

type Message = Readonly<Record<string, unknown>>;

export const startFirebase = () => record('firebase', 'start');

/** A notification that brings the app from the background. */
export const onNotificationOpened = (_listener: (message: Message) => void) => () => undefined;

/** The notification that started the app, if one did. */
export const launchNotification = async (): Promise<Message | null> => null;

export const logEvent = (name: string, data: object) => record('firebase', name, data);

/** Measures the time from now until the returned function is called. */
export function startTrace(name: string, attributes: object) {
  const start = performance.now();
  return () =>
    record('firebase', 'trace', { name, ...attributes, milliseconds: Math.round(performance.now() - start) });
}
