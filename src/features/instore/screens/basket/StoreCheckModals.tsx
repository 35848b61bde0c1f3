/** Why the shopper can't scan and pay here, and what helps. */
import { useEffect, useState } from 'react';
import { Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { newGaEventTracker } from '@/services/reports';
import { createStyles } from '@/ui/theme';
import { BottomSheet } from '@/ui/views/BottomSheet';
import { Button } from '@/ui/views/Button';
import type { IconName } from '@/ui/views/Icon';
import { NoticeCard } from '@/ui/views/NoticeCard';
import { handleUserLocationCheck } from '../../state/requests';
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
  /** Matters more than the texts. */
  note?: string;
  /** The last is the one to take. */
  choices: readonly ButtonOptions[];
  onClose: () => void;
}

const ExplanationSheet = ({ icon, title, texts, note, choices, onClose }: Props) => (
  <BottomSheet title={title} head={null} onClose={onClose}>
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
      <View style={styles.choices}>
        {choices.map(({ label, onPress }, at) => (
          <View key={label} style={styles.choice}>
            <Button label={label} outlined={at < choices.length - 1} onPress={onPress} />
          </View>
        ))}
      </View>
    </View>
  </BottomSheet>
);

interface PermissionProps {
  /** The shopper has been asked once more, and has refused again. */
  isBlocked: boolean;
  onEnable: () => void;
  onLeave: () => void;
}

function LocationPermissionModal({ isBlocked, onEnable, onLeave }: PermissionProps) {
  const [hasDoubts, setDoubts] = useState(false);
  useEffect(() => {
    if (!isBlocked) return;
    const event = {
      eventName: 'selfCheckoutPermissionDenied',
      eventCategory: 'Self Checkout',
      eventAction: 'Permission Denied',
      eventLabel: 'location',
    };
    void newGaEventTracker(event, 'selfCheckoutEvent');
  }, [isBlocked]);
  const enable = { label: 'ENABLE LOCATION', onPress: onEnable };
  if (isBlocked) {
    return (
      <ExplanationSheet
        icon="pin"
        title="Unable to access location"
        texts={[
          "We're unable to access your location as it is blocked by browser. Please enable location from browser settings.",
        ]}
        choices={[{ label: 'Okay, Got it!', onPress: onLeave }]}
        onClose={onLeave}
      />
    );
  }
  if (hasDoubts) {
    return (
      <ExplanationSheet
        icon="pin"
        title="Why should you give permissions?"
        texts={[
          'We need your location permission to map you to the nearest store. Please enable location permission to use this feature.',
        ]}
        choices={[{ label: 'NOT NOW', onPress: onLeave }, enable]}
        onClose={() => setDoubts(false)}
      />
    );
  }
  return (
    <ExplanationSheet
      icon="pin"
      title="Enable location"
      texts={['Allowing location permission enables us to locate you to the nearest store.']}
      note="Please note that denying the location permission will block the entire feature."
      choices={[{ label: 'NOT NOW', onPress: () => setDoubts(true) }, enable]}
      onClose={() => setDoubts(true)}
    />
  );
}

const LOCATION_TURNED_OFF_CODE = 2;
const MAX_RETRIES = 3;

function getFailureTexts(code: number | undefined, retryCount: number) {
  if (code === LOCATION_TURNED_OFF_CODE) {
    return {
      title: 'Location Services turned off !',
      text: 'Seems like your location services are turned off. Please turn on location services and try again.',
    };
  }
  if (retryCount >= MAX_RETRIES) {
    return {
      title: 'No internet connection !',
      text: 'Seems like you have no internet connection. Please try again later.',
      isFinal: true,
    };
  }
  return {
    title: 'Something went wrong !',
    text: "Due to some technical reasons, we couldn't proceed. Please click on the below button again to proceed.",
  };
}

interface ModalProps {
  onLeave: () => void;
  onHome: () => void;
}

export function StoreCheckModals({ onLeave, onHome }: ModalProps) {
  const dispatch = useDispatch();
  const modal = useSelector(getLocationModalData);
  const [hasAsked, setAsked] = useState(false);
  const close = () => dispatch(hideLocationModal());
  const check = (retryCount?: number) => dispatch(handleUserLocationCheck({ retryCount }));
  const closeAnd = (go: () => void) => () => {
    close();
    go();
  };
  const home = { label: 'GO TO HOMEPAGE', onPress: closeAnd(onHome) };

  switch (modal.type) {
    case 'SHOW_LOCATION_PEMISSION_MODAL':
      return (
        <LocationPermissionModal
          isBlocked={hasAsked}
          onEnable={() => {
            setAsked(true);
            check();
          }}
          onLeave={closeAnd(onLeave)}
        />
      );
    case 'SHOW_LOCATION_FETCH_FAILED_MODAL': {
      const { retryCount = 0, error } = modal.data;
      const { title, text, isFinal } = getFailureTexts(error?.code, retryCount);
      const again = { label: 'TRY AGAIN', onPress: () => check(retryCount + 1) };
      return (
        <ExplanationSheet
          icon="pin"
          title={title}
          texts={[text]}
          choices={[isFinal ? home : again]}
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
          choices={[home]}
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
          choices={[{ label: 'OKAY', onPress: close }]}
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
  choices: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  choice: { flexGrow: 1 },
}));
