/**
 * Handles the links that open the app or arrive while it runs. They come from the link service, from the phone and from
 * tapped push messages, in any order. The first link becomes the start path: the path that the app starts with.
 * `AppContent` opens the later links.
 */
import { BUILD_CONCEPT } from '@/config/build';
import { type LinkOpening, onLinkOpening } from '@/platform/branch';
import { getLaunchLink, onLink } from '@/platform/links';
import { logFailure, logInfo } from '@/platform/log';
import type { PushClick } from '@/platform/moengage';
import { logMoengageScreenView } from '@/services/reports/marketing';
import { isExternalLink, isShopLink } from '../services/navigation/links';
import { HOME_PATH } from '../services/navigation/routes';
import { createObservable } from '../services/observable';
import { createPushOpeningDetector } from './pushOpenings';

const PUSH_MARKERS = ['moe_app_id', 'gcm_subtext', 'gcm_notificationType', 'gcm_image_url', 'gcm_actions'];
const hasPushMarker = (link: string) => PUSH_MARKERS.some((marker) => link.includes(marker));

/** The splash screen stays for this time after the first link has arrived. */
const SPLASH_DELAY_MS = 1000;
/** If no link has arrived after this time, the app starts with the home page. */
const MAX_LINK_WAIT_MS = 2000;

export interface DeepLinkState {
  /** The start path. It is empty until the app knows it. */
  startPath: string;
  /** Whether the app is still waiting for links that it could start with. The splash screen stays during this time. */
  isWaitingForLinks: boolean;
  /** The latest link to open while the app runs. */
  linkToOpen: string;
  /** Number of links to open so far. It changes with each link, so that the same link can be opened again. */
  linkCount: number;
}

/** Returns the link of a push message. Android and iPhones pass it in different fields. */
function getPushLink({ platform = '', data }: PushClick) {
  const payload = data?.payload ?? {};
  switch (platform.toLowerCase()) {
    case 'android':
      return payload.gcm_webUrl || payload.campaign_url || payload.moe_webUrl || '';
    case 'ios': {
      const extra = payload.app_extra ?? data?.app_extra;
      return extra?.moe_deeplink || extra?.screenData?.campaign_url || payload.campaign_url || '';
    }
    default:
      return '';
  }
}

/** Returns an empty string if the value isn't a string, because anyone can create a link with any value in it. */
const toStringOrEmpty = (value: unknown) => (typeof value === 'string' ? value : '');

export function createDeepLinkHandler() {
  const links = createObservable<DeepLinkState>({
    startPath: '',
    isWaitingForLinks: true,
    linkToOpen: '',
    linkCount: 0,
  });
  // Created here and not in `start`, because Android may close and reopen the app in the same process. Then `start` is
  // called again.
  const pushOpenings = createPushOpeningDetector();
  /** The last link that was handled. It is empty until the start path is known. */
  let lastLink = '';

  const update = (changes: Partial<DeepLinkState>) => links.set({ ...links.get(), ...changes });
  const finishStart = () => update({ isWaitingForLinks: false });
  const finishStartAfterDelay = () => setTimeout(finishStart, SPLASH_DELAY_MS);
  /** `link` is the link that was handled, if it differs from the start path. */
  const setStartPath = (startPath: string, link = startPath) => {
    lastLink = link;
    update({ startPath });
  };
  const openLink = (linkToOpen: string) => {
    const { linkCount } = links.get();
    update({ linkToOpen, linkCount: linkCount + 1 });
  };
  const openAndRememberLink = (link: string) => {
    lastLink = link;
    openLink(link);
  };

  function handleLink(link: string) {
    if (!lastLink) {
      // If the link leads to another website, start with the home page. Otherwise the other website would appear below
      // the shop's own header.
      setStartPath(isExternalLink(link.trim()) ? HOME_PATH : link, link);
      finishStartAfterDelay();
    } else if (link && link !== lastLink) {
      openAndRememberLink(link);
    }
  }

  /** Handles what the link service reports whenever the app is opened: a link, no link or an error. */
  function handleServiceReport({ error, params }: LinkOpening) {
    if (error) {
      logFailure('Branch subscribe onOpenComplete, Error from opening uri:', error);
      return;
    }
    if (!params) return;
    const isCreatedByService = params['+clicked_branch_link'] ?? true;
    const otherLink = params['+non_branch_link'];
    if (isCreatedByService) {
      handleLink(toStringOrEmpty(params.$canonical_url) || toStringOrEmpty(params.$deeplink_data));
    } else if (otherLink) {
      // The links of push messages are handled by `handlePushTap`.
      const isPushLink = otherLink.includes('moe_app_id');
      if (!isPushLink) handleLink(otherLink);
    } else {
      // The app was opened without a link.
      if (!lastLink) setStartPath(`${HOME_PATH}/`, HOME_PATH);
      finishStartAfterDelay();
    }
  }

  /** Handles the link that opened Pemmi's app. Pemmi doesn't use the link service, so its links come from the phone. */
  async function handleLaunchLink() {
    const link = await getLaunchLink().catch(() => '');
    if (isShopLink(link) && !hasPushMarker(link)) {
      const { isWaitingForLinks } = links.get();
      if (isWaitingForLinks) setStartPath(link);
      else openAndRememberLink(link);
    }
    if (!lastLink) setStartPath(HOME_PATH);
    finishStart();
  }

  return {
    links,
    /** Replaces the last handled link, so that it can be opened again. Called after each change of the screen. */
    setLastLink(link: string) {
      lastLink = link;
    },
    /** Opens a link that the phone's native code passed to the app when it started. */
    openInitialLink(link?: string) {
      if (link) openLink(link);
    },
    handlePushTap(click: PushClick) {
      if (!click.data) return;
      if (pushOpenings.claimPushOpening()) {
        // The message itself is not logged, because it may contain the shopper's name.
        logInfo(`Push tapped (${lastLink ? 'background' : 'killed'} state)`);
        logMoengageScreenView('APP_OPEN_AFTER_PUSH');
      }
      const link = getPushLink(click);
      if (!link) {
        logInfo('No deep link or navigation URL found in payload');
      } else if (!lastLink) {
        setStartPath(link);
        finishStartAfterDelay();
      } else {
        openAndRememberLink(link);
      }
    },
    /** Starts to listen for links. Call the returned function when the app is closed. */
    start() {
      const isPemmi = BUILD_CONCEPT === 'pemmi';
      const stopListening = isPemmi
        ? onLink((link) => link && openLink(link))
        : onLinkOpening(handleServiceReport);
      if (isPemmi) void handleLaunchLink();
      // If no link has arrived in time, the app starts with the home page.
      setTimeout(() => {
        if (!lastLink) setStartPath(HOME_PATH);
        finishStart();
      }, MAX_LINK_WAIT_MS);
      return () => {
        stopListening();
        // If Android reopens the app in the same process, it starts with the home page instead of the old link.
        lastLink = HOME_PATH;
        links.set({ startPath: HOME_PATH, isWaitingForLinks: false, linkToOpen: '', linkCount: 0 });
      };
    },
  };
}
