/** Starts what runs beside the app: the icon, links, notifications, marketing and session recording. */
import { Platform } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { getMoengageKey, getMsClarityKey } from '@/config/serviceKeys';
import { startClarity } from '@/platform/clarity';
import { startFirebase } from '@/platform/firebase';
import { moengage } from '@/platform/moengage';
import { getKey } from '../services/storage';
import { reconcileAppIcon } from './appIcon';
import type { createLinkIntake } from './linkIntake';

/** Whenever the app is drawn anew, right after its first drawing. Returns what ends its subscription to links. */
export function startServices(intake: ReturnType<typeof createLinkIntake>, initialDeeplink?: string) {
  void getKey('USER_IS_MEMBER').then((member) => reconcileAppIcon(member === 'true'));
  intake.takeInitial(initialDeeplink);
  const stopLinks = intake.listen();

  startFirebase();
  moengage.onPushClick(intake.takePush);
  const marketingKey = getMoengageKey(BUILD_CONCEPT);
  moengage.initialise(marketingKey);
  moengage.initialiseInbox(marketingKey);
  if (Platform.OS === 'ios') {
    moengage.registerForPush();
    moengage.registerForProvisionalPush();
  }
  if (Platform.OS === 'android') moengage.requestPushPermission();
  moengage.showInApp();
  moengage.showNudge();

  const recordingKey = getMsClarityKey(BUILD_CONCEPT);
  if (recordingKey) startClarity(recordingKey);

  return stopLinks;
}
