/** Starts everything that isn't part of a screen: app icon, links, push messages, marketing and session recording. */
import { Platform } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { getMoengageKey, getMsClarityKey } from '@/config/serviceKeys';
import { startClarity } from '@/platform/clarity';
import { startFirebase } from '@/platform/firebase';
import { moengage } from '@/platform/moengage';
import { readStoredValue } from '../services/storage';
import { reconcileAppIcon } from './appIcon';
import type { createDeepLinkHandler } from './deepLinkHandler';

/**
 * Called after the app's first render, and again if Android closes and reopens the app in the same process. Returns a
 * function that stops listening for links.
 */
export function startServices(
  deepLinkHandler: ReturnType<typeof createDeepLinkHandler>,
  initialDeeplink?: string,
) {
  void readStoredValue('USER_IS_MEMBER').then((member) => reconcileAppIcon(member === 'true'));
  deepLinkHandler.openInitialLink(initialDeeplink);
  const stopListening = deepLinkHandler.start();

  startFirebase();
  moengage.onPushClick(deepLinkHandler.handlePushTap);
  const marketingKey = getMoengageKey(BUILD_CONCEPT);
  moengage.initialise(marketingKey);
  moengage.initialiseInbox(marketingKey);
  if (Platform.OS === 'ios') {
    // The first registration asks for the shopper's permission. The second one needs none: until they have decided,
    // messages arrive silently.
    moengage.registerForPush();
    moengage.registerForProvisionalPush();
  }
  if (Platform.OS === 'android') moengage.requestPushPermission();
  moengage.showInApp();
  moengage.showNudge();

  const recordingKey = getMsClarityKey(BUILD_CONCEPT);
  if (recordingKey) startClarity(recordingKey);

  return stopListening;
}
