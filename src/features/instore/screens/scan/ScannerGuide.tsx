import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { DEFAULT_ASSETS_URL } from '@/config/appConstants';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { createStyles, theme } from '@/ui/theme';

const { common } = theme.palette;

const ILLUSTRATION_URL = `${DEFAULT_ASSETS_URL}website_images/static-pages/brand_exp/brand2images/scanner-placeholder.svg`;

const STEPS = [
  [common.pink2, 'Step 1 - Scan/enter the barcode on the product tag'],
  [common.paleRed, 'Step 2 - Review the product and select the size you need'],
  [common.butterscotch, 'Step 3 - Checkout online and get the product delivered at your doorstep'],
] as const;

interface Props {
  /** Leads to another page, such as the basket. */
  link?: ReactNode;
  children: ReactNode;
}

/** Shows an illustration of the scan next to the instructions. */
export const ScannerGuideLayout = ({ link, children }: Props) => (
  <View style={styles.guide}>
    <View style={styles.top}>
      <Text style={styles.heading} accessibilityRole="header">
        Scan/enter barcode
      </Text>
      {link}
    </View>
    <View style={styles.row}>
      <RemoteImage source={ILLUSTRATION_URL} style={styles.picture} fit="contain" />
      <View style={styles.steps}>{children}</View>
    </View>
  </View>
);

export const ScannerGuide = () => (
  <ScannerGuideLayout>
    <Text style={styles.title}>3 simple steps!!</Text>
    {STEPS.map(([color, text]) => (
      <View key={text} style={styles.step}>
        <View style={[styles.dot, { backgroundColor: color }]} />
        <Text style={styles.text}>{text}</Text>
      </View>
    ))}
  </ScannerGuideLayout>
);

const styles = createStyles(({ texts }) => ({
  guide: { gap: 4, paddingTop: 16, paddingHorizontal: 16 },
  top: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  heading: texts.heading,
  row: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  picture: { width: '35%', height: 196 },
  steps: { flex: 1, gap: 8 },
  title: texts.title,
  step: { flexDirection: 'row', gap: 8 },
  dot: { width: 8, height: 8, marginTop: 6, borderRadius: 4 },
  text: { ...texts.body, flex: 1 },
}));
