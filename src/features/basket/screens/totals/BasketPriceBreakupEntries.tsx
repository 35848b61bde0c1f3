import { useState } from 'react';
import { Pressable, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { getGeoUserSegmentData } from '@/features/location/state/userSegments';
import { membershipProgrammeNames } from '@/features/loyalty/state/programmeNames';
import { navigate } from '@/services/navigation/navigation';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { TextLink } from '@/ui/views/TextLink';
import type { PriceBreakupRow } from '../../state/priceBreakup';

interface Props {
  priceBreakupData: readonly PriceBreakupRow[];
  /** The rows that explain the row "membership savings". */
  membershipSavingsData?: readonly PriceBreakupRow[];
  /** Code of the delivery mode. It shows whether the shopper gets free shipping as a member. */
  segmentedFreeShipping?: string;
  /** Closes the sheet that contains the rows. */
  closeModal: () => void;
}

const { name: programme } = membershipProgrammeNames[BUILD_CONCEPT];

const Row = ({
  row,
  title = row.label,
  testID,
}: {
  row: PriceBreakupRow;
  title?: string;
  testID?: string;
}) => (
  <View style={styles.row} testID={testID}>
    <Text style={styles.label}>{title}</Text>
    <Text style={[styles.price, row.textStatus === 'green' && styles.saving]}>{row.price}</Text>
  </View>
);

function MembershipSavings({ row, parts }: { row: PriceBreakupRow; parts: readonly PriceBreakupRow[] }) {
  const [isOpen, setOpen] = useState(false);
  const title = programme ? `${programme} ${row.label}` : 'Membership savings';
  return (
    <>
      <Pressable onPress={() => setOpen(!isOpen)} accessibilityRole="button" aria-expanded={isOpen}>
        <Row row={row} title={`${title} ${isOpen ? '▲' : '▼'}`} />
      </Pressable>
      {isOpen && (
        <View style={styles.parts}>
          {parts.map((part) => (
            <Row key={part.label} row={part} />
          ))}
        </View>
      )}
    </>
  );
}

function PlatformFee({ row, closeModal }: { row: PriceBreakupRow; closeModal: () => void }) {
  const explain = () => {
    closeModal();
    navigate('/in/en/helpShipping');
  };
  return (
    <View style={styles.row}>
      <View style={styles.withLink}>
        <Text style={styles.label}>{row.label}</Text>
        <TextLink label="Details" onPress={explain} />
      </View>
      <Text style={[styles.price, row.textStatus === 'green' && styles.saving]}>{row.price}</Text>
    </View>
  );
}

/** Shows the rows that add up to a total. Used in the basket, in the checkout and in the basket of a store. */
export function BasketPriceBreakupEntries(props: Props) {
  const { priceBreakupData, membershipSavingsData = [], segmentedFreeShipping = '', closeModal } = props;
  const isMember = useSelector(getGeoUserSegmentData).includes('MEMBERSHIP');
  const isFreeForMembers = isMember && segmentedFreeShipping.includes('segment-free-shipping');
  return (
    <View>
      {priceBreakupData.map((row) => {
        if (row.label === 'membership savings')
          return <MembershipSavings key={row.label} row={row} parts={membershipSavingsData} />;
        if (row.label === 'Platform fee')
          return <PlatformFee key={row.label} row={row} closeModal={closeModal} />;
        return (
          <View key={row.label}>
            <Row row={row} />
            {row.label === 'Shipping fee' && row.price === 'Free' && isFreeForMembers && (
              <Text style={styles.note}>{`Free with ${programme} subscription`}</Text>
            )}
          </View>
        );
      })}
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  row: {
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
  },
  withLink: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  label: { ...texts.body, flexShrink: 1 },
  price: texts.strong,
  saving: { color: statusColors.good },
  parts: { marginHorizontal: -16, paddingHorizontal: 28, backgroundColor: palette.background.grey1 },
  note: { ...texts.small, marginTop: -6, paddingBottom: 6 },
}));
