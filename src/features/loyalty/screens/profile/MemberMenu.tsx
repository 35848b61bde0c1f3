import { Pressable, Text, View } from 'react-native';
import { createStyles, theme } from '@/ui/theme';
import { Icon } from '@/ui/views/Icon';
import type { MembershipProfileRecord } from '../../state/membership';
import { COUPONS_TITLE, openProfilePage, openRenewalPage } from './links';

/** Shows how many days are left, or that the membership has expired. Shows nothing if the backend sent no number. */
function DaysToExpiry({ days }: { days?: number }) {
  if (typeof days !== 'number') return null;
  return days > 0 ? (
    <Text style={styles.days} testID="accordion_label_days_to_expire_text">
      {` (${days} Days to expire)`}
    </Text>
  ) : (
    <Text style={styles.days} testID="accordion_label_expired_text">
      {' (Expired)'}
    </Text>
  );
}

interface MenuRow {
  id: string;
  label: string;
  open: () => void;
  /** Whether the row leads to the renewal. It also shows how many days are left. */
  isRenewal?: boolean;
}

interface Props {
  membership: MembershipProfileRecord;
  openCoupons: () => void;
}

/** Menu on the member's page, with links to the coupons, the renewal and the profile. */
export function MemberMenu({ membership, openCoupons }: Props) {
  const { subscriptionName = '', renewAllow, daysToExpire } = membership;
  const rows: MenuRow[] = [
    { id: 'panel1', label: COUPONS_TITLE, open: openCoupons },
    ...(renewAllow
      ? [{ id: 'panel2', label: `Renew ${subscriptionName}`, open: openRenewalPage, isRenewal: true }]
      : []),
    { id: 'panel3', label: 'Update profile', open: openProfilePage },
  ];
  return (
    <View style={styles.rows} testID="user_accordion_container">
      {rows.map(({ id, label, open, isRenewal }) => (
        <Pressable
          key={id}
          style={({ pressed }) => [styles.row, pressed && styles.pressed]}
          onPress={open}
          accessibilityRole="button"
          testID={`accordion_header_${id}`}
        >
          <Text style={styles.label}>
            <Text testID="accordion_label">{label}</Text>
            {isRenewal && <DaysToExpiry days={daysToExpire} />}
          </Text>
          <Icon name="chevron" size={20} color={theme.palette.text.primary} testID="accordion_right_arrow" />
        </Pressable>
      ))}
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  rows: { borderWidth: 1, borderColor: palette.divider, borderRadius: 12 },
  row: { minHeight: 52, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 8 },
  pressed: { opacity: 0.6 },
  label: { ...texts.title, flex: 1 },
  days: { ...texts.strong, color: palette.common.errorIcon },
}));

/** Names under which the web shop uses this code. */
export { MemberMenu as UserAccordion };
