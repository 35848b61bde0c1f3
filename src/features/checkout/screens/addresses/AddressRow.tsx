import { Pressable, Text, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { RadioIcon } from '@/ui/views/RadioIcon';
import type { SavedAddress } from '../../state/shipping';
import { INVALID_PINCODE_MESSAGE } from '../../state/texts';
import { DeliverySlotsSection } from '../slots/DeliverySlotsSection';

/** Returns the name of the address's state. Some responses contain only this name instead of a record. */
const getRegionName = (region: SavedAddress['region'] | string = '') =>
  typeof region === 'string' ? region : (region.name ?? '');

const appendComma = (text?: string) => (text ? `${text}, ` : '');

function getAddressLines({
  line1,
  line2,
  landmark,
  town = '',
  region,
  postalCode = '',
  cellphone,
}: SavedAddress) {
  const state = getRegionName(region);
  return {
    line1: appendComma(line1) + appendComma(line2),
    landmark: appendComma(landmark),
    city_state_zip: `${town}, ${state && `${state} `}${postalCode}`,
    phone: cellphone && `Mobile Number: ${cellphone}`,
  };
}

interface Props {
  address: SavedAddress;
  /** Position in the list, counted from 0. */
  index: number;
  isSelected: boolean;
  /** Text that explains why the order can't go to this address. */
  error?: string;
  onSelect: () => void;
}

export function AddressRow({ address, index, isSelected, error, onSelect }: Props) {
  const { firstName = '', lastName = '', defaultAddress } = address;
  const isNotServed = error === INVALID_PINCODE_MESSAGE;
  return (
    <View
      testID={`shipping_address_item_${index}`}
      style={[styles.row, index > 0 && styles.next, isSelected && styles.selected]}
    >
      <Pressable
        testID={`shipping_address_select_button_${index}`}
        style={({ pressed }) => [styles.choice, pressed && styles.pressed]}
        // After an error, a tap on the selected address checks the address again.
        onPress={() => (!isSelected || error) && onSelect()}
        disabled={isNotServed}
        accessibilityRole="radio"
        aria-checked={isSelected}
      >
        <RadioIcon
          isSelected={isSelected}
          testID={`shipping_address_radio_${index}`}
          dotTestID={`shipping_address_radio_selected_${index}`}
        />
        <View testID={`shipping_address_details_${index}`} style={styles.details}>
          <View style={styles.heading}>
            <Text
              testID={`shipping_address_name_${index}`}
              style={[styles.name, isSelected && styles.strong]}
            >
              {`${firstName} ${lastName}`}
            </Text>
            {defaultAddress && (
              <Text
                testID={`shipping_address_default_badge_${index}`}
                style={[styles.badge, isNotServed && styles.dimmed]}
              >
                DEFAULT
              </Text>
            )}
          </View>
          {Object.entries(getAddressLines(address)).map(
            ([line, text]) =>
              !!text && (
                <Text
                  key={line}
                  testID={`shipping_address_${line}_${index}`}
                  style={[styles.text, isSelected && styles.strong]}
                >
                  {text}
                </Text>
              ),
          )}
        </View>
      </Pressable>
      {error && (
        <View testID={`shipping_address_error_message_${index}`}>
          {isNotServed ? (
            <AnnouncedText testID="shipping_address_pincode_error" style={styles.error}>
              This pincode/address is <Text style={styles.stress}>not serviceable</Text> at this moment.{' '}
              <Text style={styles.stress}>Please select/add a new address.</Text>
            </AnnouncedText>
          ) : (
            <AnnouncedText style={styles.error}>{error}</AnnouncedText>
          )}
        </View>
      )}
      {isSelected && !error && <DeliverySlotsSection />}
    </View>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  row: { borderLeftWidth: 4, borderLeftColor: 'transparent' },
  next: { borderTopWidth: 1, borderTopColor: palette.divider },
  selected: { borderLeftColor: palette.primary.main },
  choice: { flexDirection: 'row', gap: 12, paddingHorizontal: 12, paddingVertical: 16 },
  pressed: { opacity: 0.6 },
  details: { flex: 1, gap: 2 },
  heading: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  name: { ...texts.body, flexShrink: 1 },
  text: { ...texts.body, color: palette.text.link },
  strong: { fontFamily: typography.fontFamilySemibold, color: palette.text.primary },
  badge: {
    paddingHorizontal: 6,
    fontFamily: typography.fontFamilySemibold,
    fontSize: 11,
    lineHeight: 18,
    borderRadius: 4,
    color: palette.text.primary,
    backgroundColor: palette.common.offWhite,
    overflow: 'hidden',
  },
  dimmed: { opacity: 0.5 },
  error: { ...texts.error, paddingLeft: 44, paddingRight: 12, paddingBottom: 16 },
  stress: { fontFamily: typography.fontFamilySemibold },
}));
