/** Modals that explain why the shopper can't scan and pay, and what they can do about it. */
import { useEffect, useState } from 'react';
import { Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { reportAnalyticsEvent } from '@/services/reports';
import { createStyles } from '@/ui/theme';
import { BottomSheet } from '@/ui/views/BottomSheet';
import { Button } from '@/ui/views/Button';
import type { IconName } from '@/ui/views/Icon';
import { NoticeCard } from '@/ui/views/NoticeCard';
import { startStoreCheck } from '../../state/requests';
import { getLocationModalData } from '../../state/selectors';
import { hideLocationModal } from '../../state/store';
import { NOT_AVAILABLE_MESSAGE } from './InstoreEmptyBasketSection';

interface ButtonOptions {
  label: string;
  onPress: () => void;
}

interface Props {
  icon: IconName;
  title: string;
  texts: readonly string[];
  /** Important text in bold below the others. */
  note?: string;
  /** The last button is the most prominent one. */
  buttons: readonly ButtonOptions[];
  onClose: () => void;
}

const ExplanationSheet = ({ icon, title, texts, note, buttons, onClose }: Props) => (
  <BottomSheet title={title} header={null} onClose={onClose}>
    <View style={styles.sheet}>
      <NoticeCard icon={icon}>
        <Text style={styles.title} accessibilityRole="header">
          {title}
        </Text>
        {texts.map((text) => (
          <Text key={text} style={styles.text}>
            {text}
          </Text>
        ))}
        {note && <Text style={styles.note}>{note}</Text>}
      </NoticeCard>
      <View style={styles.buttons}>
        {buttons.map(({ label, onPress }, index) => (
          <View key={label} style={styles.button}>
            <Button label={label} outlined={index < buttons.length - 1} onPress={onPress} />
          </View>
        ))}
      </View>
    </View>
  </BottomSheet>
);

interface PermissionProps {
  /** Whether the app still has no permission although the shopper has tapped ENABLE LOCATION. */
  isBlocked: boolean;
  onEnable: () => void;
  onLeave: () => void;
}

const reportPermissionDenied = () =>
  void reportAnalyticsEvent(
    {
      eventName: 'selfCheckoutPermissionDenied',
      eventCategory: 'Self Checkout',
      eventAction: 'Permission Denied',
      eventLabel: 'location',
    },
    'selfCheckoutEvent',
  );

function LocationPermissionModal({ isBlocked, onEnable, onLeave }: PermissionProps) {
  const [isReasonShown, setReasonShown] = useState(false);
  useEffect(() => {
    if (isBlocked) reportPermissionDenied();
  }, [isBlocked]);
  const enableButton = { label: 'ENABLE LOCATION', onPress: onEnable };
  // If the shopper declines, the modal first explains why the app needs the permission.
  const showReason = () => setReasonShown(true);
  if (isBlocked) {
    return (
      <ExplanationSheet
        icon="pin"
        title="Unable to access location"
        texts={[
          "We're unable to access your location as it is blocked by browser. Please enable location from browser settings.",
        ]}
        buttons={[{ label: 'Okay, Got it!', onPress: onLeave }]}
        onClose={onLeave}
      />
    );
  }
  if (isReasonShown) {
    return (
      <ExplanationSheet
        icon="pin"
        title="Why should you give permissions?"
        texts={[
          'We need your location permission to map you to the nearest store. Please enable location permission to use this feature.',
        ]}
        buttons={[{ label: 'NOT NOW', onPress: onLeave }, enableButton]}
        onClose={() => setReasonShown(false)}
      />
    );
  }
  return (
    <ExplanationSheet
      icon="pin"
      title="Enable location"
      texts={['Allowing location permission enables us to locate you to the nearest store.']}
      note="Please note that denying the location permission will block the entire feature."
      buttons={[{ label: 'NOT NOW', onPress: showReason }, enableButton]}
      onClose={showReason}
    />
  );
}

const LOCATION_TURNED_OFF_CODE = 2;
const MAX_RETRIES = 3;

/** Returns why the app couldn't find a store. `errorCode` comes from the device's location service. */
function getLocationErrorTexts(errorCode: number | undefined, retryCount: number) {
  if (errorCode === LOCATION_TURNED_OFF_CODE) {
    return {
      title: 'Location Services turned off !',
      text: 'Seems like your location services are turned off. Please turn on location services and try again.',
    };
  }
  const isProbablyOffline = retryCount >= MAX_RETRIES;
  if (isProbablyOffline) {
    return {
      title: 'No internet connection !',
      text: 'Seems like you have no internet connection. Please try again later.',
      canRetry: false,
    };
  }
  return {
    title: 'Something went wrong !',
    text: "Due to some technical reasons, we couldn't proceed. Please click on the below button again to proceed.",
  };
}

interface ModalProps {
  onLeave: () => void;
  onGoHome: () => void;
}

export function StoreCheckModals({ onLeave, onGoHome }: ModalProps) {
  const dispatch = useDispatch();
  const modal = useSelector(getLocationModalData);
  const [hasRequestedPermission, setRequestedPermission] = useState(false);
  const close = () => dispatch(hideLocationModal());
  const checkLocation = (retryCount?: number) => dispatch(startStoreCheck({ retryCount }));
  const leavePage = () => {
    close();
    onLeave();
  };
  const goToHomePage = () => {
    close();
    onGoHome();
  };
  const homeButton = { label: 'GO TO HOMEPAGE', onPress: goToHomePage };

  switch (modal.type) {
    case 'SHOW_LOCATION_PEMISSION_MODAL':
      return (
        <LocationPermissionModal
          isBlocked={hasRequestedPermission}
          onEnable={() => {
            setRequestedPermission(true);
            checkLocation();
          }}
          onLeave={leavePage}
        />
      );
    case 'SHOW_LOCATION_FETCH_FAILED_MODAL': {
      const { retryCount = 0, error } = modal.data;
      const { title, text, canRetry = true } = getLocationErrorTexts(error?.code, retryCount);
      const retryButton = { label: 'TRY AGAIN', onPress: () => checkLocation(retryCount + 1) };
      return (
        <ExplanationSheet
          icon="pin"
          title={title}
          texts={[text]}
          buttons={[canRetry ? retryButton : homeButton]}
          onClose={close}
        />
      );
    }
    case 'SHOW_FAR_AWAY_FROM_STORE_MODAL':
      return (
        <ExplanationSheet
          icon="store"
          title="Away from the store?"
          texts={['You seem to be far away from the store. Please visit the store for proper identification']}
          buttons={[homeButton]}
          onClose={close}
        />
      );
    case 'SHOW_INSTORE_NOT_AVAILABLE_MODAL':
      return (
        <ExplanationSheet
          icon="store"
          title={NOT_AVAILABLE_MESSAGE}
          texts={[
            'Enjoy a seamless shopping experience with our self-checkout feature - effortlessly skip the lines and complete your purchase with convenience.',
            'Definitely try this feature next time you visit this store.',
          ]}
          buttons={[{ label: 'OKAY', onPress: close }]}
          onClose={close}
        />
      );
    default:
      return null;
  }
}

const styles = createStyles(({ texts }) => ({
  sheet: { paddingHorizontal: 16, paddingBottom: 16, gap: 16 },
  title: { ...texts.heading, textAlign: 'center' },
  text: { ...texts.body, textAlign: 'center' },
  note: { ...texts.strong, textAlign: 'center' },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  button: { flexGrow: 1 },
}));
