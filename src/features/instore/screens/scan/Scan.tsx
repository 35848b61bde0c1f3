/** For shoppers who miss their size in a store: a tag's barcode, scanned or typed, opens the product's page. */
import { useIsFocused, useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useDispatch } from 'react-redux';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { onBack } from '@/platform/back';
import { leaveScreen } from '@/services/navigation/leaveScreen';
import { formEncodedUrl } from '@/services/navigation/links';
import { navigate } from '@/services/navigation/navigation';
import type { ScreenNavigation } from '@/services/navigation/routes';
import { newGaEventTracker } from '@/services/reports';
import { useSend } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { useAppActive } from '@/ui/useAppActive';
import { IconButton } from '@/ui/views/IconButton';
import { productLookup, resetProductCodeData } from '../../state/scan';
import { MaualBarcode } from './MaualBarcode';
import { Scanner } from './Scanner';
import { ScannerModal } from './ScannerModal';
import { useCameraPermission } from './useCameraPermission';

const report = (eventAction: string, eventLabel = '') =>
  void newGaEventTracker(
    { eventName: 'missingSizes', eventCategory: 'Missing Sizes', eventAction, eventLabel },
    'missingSizeEvent',
  );

export default function Scan() {
  const navigation = useNavigation<ScreenNavigation>();
  const dispatch = useDispatch();
  const { top, bottom } = useSafeAreaInsets();
  const isFocused = useIsFocused();
  const isAppActive = useAppActive();
  const isInView = isFocused && isAppActive;
  const [isAllowed, allow] = useCameraPermission(isInView);
  const [typed, setTyped] = useState<string>();
  const isTyping = typed !== undefined;

  const { fetching, fetched, data, send } = useSend(productLookup);
  const product = data.url || (data.code && `/p/${data.code}`);
  const isUnknown = fetched && !product;
  const forget = () => dispatch(resetProductCodeData());

  const { country, lang, prefixUrl } = runtimePageProps;
  const look = (barcode: string) => send({ country, lang, concept: BUILD_CONCEPT, barcode });
  const type = (text?: string) => {
    setTyped(text);
    forget();
  };

  const onAnswer = useEffectEvent(() => {
    if (!isTyping) report(product ? 'Scan Successful' : 'Scan Unsuccessful');
    if (product) navigate(formEncodedUrl(product, prefixUrl));
  });
  useEffect(() => {
    if (fetched) onAnswer();
  }, [fetched]);

  const leave = useEffectEvent(forget);
  useEffect(() => (isFocused ? () => void leave() : undefined), [isFocused]);

  const stopTyping = useEffectEvent(() => {
    type(undefined);
    return true;
  });
  useEffect(() => (isFocused && isTyping ? onBack(() => stopTyping()) : undefined), [isFocused, isTyping]);

  if (isAllowed === undefined) return null;
  if (!isAllowed) return <ScannerModal onAllow={allow} onLeave={() => leaveScreen(navigation)} />;
  return (
    <View style={[styles.screen, { paddingTop: top, paddingBottom: bottom }]}>
      <View style={styles.header}>
        <IconButton
          icon="back"
          label="Back"
          onPress={() => (isTyping ? type(undefined) : leaveScreen(navigation))}
        />
        <Text style={styles.title} accessibilityRole="header">
          {isTyping ? 'Enter Barcode' : 'Scan Barcode'}
        </Text>
      </View>
      {isTyping ? (
        <MaualBarcode
          barcode={typed}
          isSearching={fetching}
          isUnknown={isUnknown}
          onChange={type}
          onSearch={() => {
            report('Manual Barcode', typed);
            look(typed);
          }}
        />
      ) : (
        <Scanner
          isFilming={isInView}
          isSearching={fetching}
          isUnknown={isUnknown}
          onCode={look}
          onCloseError={forget}
          onType={() => type('')}
        />
      )}
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  screen: { flex: 1, backgroundColor: palette.background.white },
  header: { height: 56, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 8 },
  title: texts.heading,
}));
