import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { openMap } from '@/services/maps';
import { createStyles, theme } from '@/ui/theme';
import { cornerRadius, textColorOnBrand } from '@/ui/theme/brand';
import { Icon } from '@/ui/views/Icon';
import { TextButton } from '@/ui/views/TextButton';
import { getClickAndCollectData } from '../../state/orderConfirmation';

const COLLECTION_STEPS = [
  "You'll receive an email and a text message when your order is ready to be collected.",
  'Head to your selected collection point with a copy of the email or text message, along with any Government issued ID card or Passport.',
];

function CollectionStoreDetails() {
  const { storeName, storeAddress, storeTiming, storeGeoPoint } = useSelector(getClickAndCollectData);
  const { latitude, longitude } = storeGeoPoint ?? {};
  const isOnMap = latitude !== undefined && longitude !== undefined;
  return (
    <View style={styles.store}>
      <Icon name="store" color={theme.palette.text.primary} />
      <View style={styles.about}>
        <View style={styles.top}>
          <Text
            testID="THANKYOU_PAGE_CLICKANDCOLLECT_ORDERDETAILS_SECTION_TEXT_COLLECTFROM"
            style={styles.quiet}
          >
            Collect from:
          </Text>
          {isOnMap && (
            <TextButton
              label="Get Directions"
              onPress={() => openMap('maps/search/', { api: '1', query: `${latitude},${longitude}` })}
              testID="THANKYOU_PAGE_CLICKANDCOLLECT_ORDERDETAILS_SECTION_BUTTON_GETDIRECTION"
              labelTestID="THANKYOU_PAGE_CLICKANDCOLLECT_ORDERDETAILS_SECTION_TEXT_GETDIRECTION"
            />
          )}
        </View>
        <Text testID="THANKYOU_PAGE_CLICKANDCOLLECT_ORDERDETAILS_SECTION_TEXT_STORENAME" style={styles.title}>
          {storeName}
        </Text>
        <Text testID="THANKYOU_PAGE_CLICKANDCOLLECT_ORDERDETAILS_SECTION_TEXT_NAME" style={styles.quiet}>
          Address:
        </Text>
        <Text
          testID="THANKYOU_PAGE_CLICKANDCOLLECT_ORDERDETAILS_SECTION_TEXT_STOREADDRESS"
          style={styles.text}
        >
          {storeAddress}
        </Text>
        {!!storeTiming && (
          <>
            <Text style={styles.quiet}>Working hours:</Text>
            <Text
              testID="THANKYOU_PAGE_CLICKANDCOLLECT_ORDERDETAILS_SECTION_TEXT_STORETIMING"
              style={styles.text}
            >
              {storeTiming}
            </Text>
          </>
        )}
      </View>
    </View>
  );
}

/** Explains how and where the shopper collects an order from a store. */
export const CollectionOrderDetails = () => (
  <View testID="THANKYOU_PAGE_CLICKANDCOLLECT_ORDERDETAILS_SECTION_CONTAINER" style={styles.section}>
    <Text
      testID="THANKYOU_PAGE_CLICKANDCOLLECT_ORDERDETAILS_SECTION_TEXT_HEADING"
      style={styles.title}
      accessibilityRole="header"
    >
      {"Here's what happens next:"}
    </Text>
    {COLLECTION_STEPS.map((step, index) => (
      <View key={step} style={styles.step}>
        <View style={styles.badge}>
          <Text
            testID={`THANKYOU_PAGE_CLICKANDCOLLECT_ORDERDETAILS_SECTION_TEXT_STEP${index + 1}`}
            style={styles.count}
          >
            {index + 1}
          </Text>
        </View>
        <Text
          testID={`THANKYOU_PAGE_CLICKANDCOLLECT_ORDERDETAILS_SECTION_TEXT_STEP${index + 1}LABEL`}
          style={styles.label}
        >
          {step}
        </Text>
      </View>
    ))}
    <CollectionStoreDetails />
  </View>
);

const styles = createStyles(({ palette, texts }) => ({
  section: { gap: 16 },
  title: texts.title,
  text: texts.body,
  quiet: texts.secondary,
  step: { flexDirection: 'row', gap: 12 },
  badge: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    backgroundColor: palette.primary.main,
  },
  count: { ...texts.strong, color: textColorOnBrand },
  label: { ...texts.body, flex: 1 },
  store: {
    flexDirection: 'row',
    gap: 12,
    padding: 16,
    borderWidth: 1,
    borderColor: palette.common.borderline,
    borderRadius: Math.min(cornerRadius, 16),
  },
  about: { flex: 1, gap: 4 },
  top: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 16 },
}));

/** Names under which the web shop uses this code. */
export { CollectionOrderDetails as CAndCOrderDetails };
