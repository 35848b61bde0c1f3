import { useState } from 'react';
import { Pressable, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { getUserSegments } from '@/features/location/state/userSegments';
import { membershipProgrammeNames } from '@/features/loyalty/state/programmeNames';
import { navigate } from '@/services/navigation/navigation';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { TextButton } from '@/ui/views/TextButton';
import { FREE, PRICE_LABELS, type PriceBreakupRow } from '../../state/priceBreakup';

interface Props {
  priceBreakupData: readonly PriceBreakupRow[];
  /** The rows that the shopper sees after expanding the row "membership savings". */
  membershipSavingsData?: readonly PriceBreakupRow[];
  /** Code of the delivery mode. It shows whether the shopper gets free shipping as a member. */
  deliveryModeCode?: string;
  /** Closes the sheet that contains the rows. */
  closeModal: () => void;
}

const { name: programme } = membershipProgrammeNames[BUILD_CONCEPT];

const Row = ({ row, title = row.label }: { row: PriceBreakupRow; title?: string }) => (
  <View style={styles.row}>
    <Text style={styles.label}>{title}</Text>
    <Text style={[styles.price, row.textStatus === 'green' && styles.saving]}>{row.price}</Text>
  </View>
);

interface MembershipSavingsProps {
  row: PriceBreakupRow;
  detailRows: readonly PriceBreakupRow[];
}

function MembershipSavings({ row, detailRows }: MembershipSavingsProps) {
  const [isOpen, setOpen] = useState(false);
  const title = programme ? `${programme} ${row.label}` : 'Membership savings';
  return (
    <>
      <Pressable onPress={() => setOpen(!isOpen)} accessibilityRole="button" aria-expanded={isOpen}>
        <Row row={row} title={`${title} ${isOpen ? '▲' : '▼'}`} />
      </Pressable>
      {isOpen && (
        <View style={styles.details}>
          {detailRows.map((detailRow) => (
            <Row key={detailRow.label} row={detailRow} />
          ))}
        </View>
      )}
    </>
  );
}

function PlatformFee({ row, closeModal }: { row: PriceBreakupRow; closeModal: () => void }) {
  const openDetails = () => {
    closeModal();
    navigate('/in/en/helpShipping');
  };
  return (
    <View style={styles.row}>
      <View style={styles.withLink}>
        <Text style={styles.label}>{row.label}</Text>
        <TextButton label="Details" onPress={openDetails} />
      </View>
      <Text style={[styles.price, row.textStatus === 'green' && styles.saving]}>{row.price}</Text>
    </View>
  );
}

/** Shows how the total is calculated. Used in the basket, in the checkout and in the basket of a store. */
export function BasketPriceBreakupEntries(props: Props) {
  const { priceBreakupData, membershipSavingsData = [], deliveryModeCode = '', closeModal } = props;
  const isMember = useSelector(getUserSegments).includes('MEMBERSHIP');
  const isFreeForMembers = isMember && deliveryModeCode.includes('segment-free-shipping');
  return (
    <View>
      {priceBreakupData.map((row) => {
        if (row.label === PRICE_LABELS.MEMBERSHIP_SAVINGS)
          return <MembershipSavings key={row.label} row={row} detailRows={membershipSavingsData} />;
        if (row.label === PRICE_LABELS.PLATFORM_FEE)
          return <PlatformFee key={row.label} row={row} closeModal={closeModal} />;
        return (
          <View key={row.label}>
            <Row row={row} />
            {row.label === PRICE_LABELS.SHIPPING_FEE && row.price === FREE && isFreeForMembers && (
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
  details: { marginHorizontal: -16, paddingHorizontal: 28, backgroundColor: palette.background.grey1 },
  note: { ...texts.small, marginTop: -6, paddingBottom: 6 },
}));
