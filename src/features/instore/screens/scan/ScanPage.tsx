/** Where a tag's barcode is taken from the camera, or typed. */
import { useIsFocused, useNavigation } from '@react-navigation/native';
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { onBack } from '@/platform/back';
import { leaveScreen } from '@/services/navigation/leaveScreen';
import type { ScreenNavigation } from '@/services/navigation/routes';
import { createStyles } from '@/ui/theme';
import { useAppActive } from '@/ui/useAppActive';
import { IconButton } from '@/ui/views/IconButton';
import { MaualBarcode } from './MaualBarcode';
import { Scanner } from './Scanner';
import { ScannerModal } from './ScannerModal';
import { useCameraPermission } from './useCameraPermission';

interface Props {
  onCode: (barcode: string, isTyped: boolean) => void;
  isSearching: boolean;
  /** Why the last code led nowhere, by the way it came. `mayRepeat`: the same one may be tried again. */
  problem?: { scanned: string; typed: string; mayRepeat?: boolean };
  /** The shopper is past the last code. */
  onForget: () => void;
  /** The last code has done its work: the page is ready for the next. */
  isDone?: boolean;
  /** Something is in the basket already. */
  hasScanned?: boolean;
  /** At the end of the header. */
  basket?: ReactNode;
  /** Below the header. */
  place?: ReactNode;
  guide: ReactNode;
}

export function ScanPage(props: Props) {
  const { onCode, isSearching, problem, onForget, isDone, hasScanned, basket, place, guide } = props;
  const navigation = useNavigation<ScreenNavigation>();
  const { top, bottom } = useSafeAreaInsets();
  const isFocused = useIsFocused();
  const isAppActive = useAppActive();
  const isInView = isFocused && isAppActive;
  const [isAllowed, allow] = useCameraPermission(isInView);
  const [typed, setTyped] = useState<string>();
  const isTyping = typed !== undefined;
  const type = (text?: string) => {
    setTyped(text);
    onForget();
  };

  const leave = useEffectEvent(onForget);
  useEffect(() => (isFocused ? () => leave() : undefined), [isFocused]);

  const clear = useEffectEvent(() => type(isTyping ? '' : undefined));
  useEffect(() => {
    if (isDone) clear();
  }, [isDone]);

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
        {basket}
      </View>
      {place}
      {isTyping ? (
        <MaualBarcode
          barcode={typed}
          isSearching={isSearching}
          problem={problem?.typed}
          mayRepeat={problem?.mayRepeat}
          onChange={type}
          onSearch={() => onCode(typed, true)}
        />
      ) : (
        <Scanner
          isFilming={isInView}
          isSearching={isSearching}
          problem={problem?.scanned}
          guide={guide}
          hasScanned={hasScanned}
          onCode={(barcode) => onCode(barcode, false)}
          onCloseError={onForget}
          onType={() => type('')}
        />
      )}
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  screen: { flex: 1, backgroundColor: palette.background.white },
  header: { height: 56, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 8 },
  title: { ...texts.heading, flex: 1 },
}));
