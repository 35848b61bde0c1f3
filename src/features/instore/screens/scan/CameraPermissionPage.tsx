/**
 * Replaces the scanner until the shopper allows the app to use the camera. The system's permission dialog only opens
 * after a tap.
 */
import { useState } from 'react';
import { ScrollView, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { requestCameraPermission } from '@/platform/camera';
import type { CameraPermission } from '@/platform/camera/types';
import { createStyles, theme } from '@/ui/theme';
import { brandTint } from '@/ui/theme/brand';
import { BottomSheet } from '@/ui/views/BottomSheet';
import { Button } from '@/ui/views/Button';
import { FooterBar } from '@/ui/views/FixedFooter';
import { Icon } from '@/ui/views/Icon';

const EXPLANATIONS = {
  denied:
    'We need your camera permissions to scan for the product barcode. Please enable camera permission for this app and set it to `Always` or `While using the app`',
  blocked:
    'Camera permissions have not been provided. Please allow camera permissions under your app settings.',
};

interface Props {
  onAllow: () => void;
  onLeave: () => void;
}

/** Page that asks for the permission to use the camera. */
export function CameraPermissionPage({ onAllow, onLeave }: Props) {
  const { top } = useSafeAreaInsets();
  const { height } = useWindowDimensions();
  const [deniedPermission, setDeniedPermission] = useState<Exclude<CameraPermission, 'granted'>>();

  async function handleEnableCamera() {
    const permission = await requestCameraPermission();
    if (permission === 'granted') onAllow();
    else setDeniedPermission(permission);
  }
  function handlePermissionDenied() {
    setDeniedPermission(undefined);
    onLeave();
  }

  return (
    <View style={styles.page}>
      <ScrollView contentContainerStyle={styles.column}>
        <View style={[styles.disc, { height: height * 0.42, paddingTop: top }]}>
          <Icon name="scan" size={120} color={theme.palette.text.primary} />
        </View>
        <Text style={styles.heading} accessibilityRole="header">
          Enable camera
        </Text>
        <Text style={styles.text}>
          Allowing Camera Permission enables you to scan barcodes of the products which you are looking for.
        </Text>
      </ScrollView>
      <FooterBar>
        <View style={styles.choice}>
          <View style={styles.button}>
            {/* Shows the same explanation as if the shopper had denied the permission in the system's dialog. */}
            <Button label="NOT NOW" outlined onPress={() => setDeniedPermission('denied')} />
          </View>
          <View style={styles.button}>
            <Button label="ENABLE CAMERA" onPress={handleEnableCamera} />
          </View>
        </View>
      </FooterBar>
      {deniedPermission && (
        <BottomSheet title="Why should you give permissions?" onClose={() => setDeniedPermission(undefined)}>
          <View style={styles.sheet}>
            <Text style={styles.explanation}>{EXPLANATIONS[deniedPermission]}</Text>
            <Button label="Okay, Got it" onPress={handlePermissionDenied} />
          </View>
        </BottomSheet>
      )}
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  page: { flex: 1, backgroundColor: palette.background.white },
  column: { flexGrow: 1, alignItems: 'center', paddingBottom: 24, overflow: 'hidden' },
  disc: {
    width: 560,
    marginBottom: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomLeftRadius: 280,
    borderBottomRightRadius: 280,
    backgroundColor: brandTint,
  },
  heading: texts.heading,
  text: { ...texts.secondary, maxWidth: 340, paddingTop: 8, paddingHorizontal: 16, textAlign: 'center' },
  choice: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  button: { flexGrow: 1 },
  sheet: { paddingHorizontal: 16, paddingBottom: 16, gap: 16 },
  explanation: {
    ...texts.body,
    paddingVertical: 16,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: palette.divider,
  },
}));

/** Names under which the web shop uses this code. */
export { CameraPermissionPage as ScannerModal };
