import { Pressable, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { showModal } from '@/features/checkout/state/page';
import { createStyles, theme } from '@/ui/theme';
import { corner } from '@/ui/theme/brand';
import { Icon } from '@/ui/views/Icon';
import { selectNetBank } from '../../state/netBanking';
import { getNetBankDetailsSelector, getPaymentDataReduxState } from '../../state/selectors';
import { PaymentOptions } from './PaymentOptions';

const ID = 'PAYMENT_PAGE_NETBANKING';

/** Opens the list of all banks that have no row of their own. */
function OtherBank({ chosen }: { chosen?: string }) {
  const dispatch = useDispatch();
  return (
    <View testID={`${ID}_OTHER_BANK`} style={styles.other}>
      <Text testID={`${ID}_OTHER_BANK_DROPDOWN_LABEL`} style={styles.label}>
        Select bank
      </Text>
      <Pressable
        testID={`${ID}_OTHER_BANK_DROPDOWN_SELECT`}
        style={({ pressed }) => [styles.field, !!chosen && styles.filled, pressed && styles.pressed]}
        onPress={() => dispatch(showModal({ type: 'SHOW_NET_BANKING_DROPDOW_CONTAINER' }))}
        accessibilityRole="button"
        accessibilityLabel={`Select bank${chosen ? `: ${chosen}` : ''}`}
      >
        <Text style={[styles.bank, !chosen && styles.empty]} numberOfLines={1}>
          {chosen || 'Bank name'}
        </Text>
        <View testID={`${ID}_OTHER_BANK_DROPDOWN_ARROW`}>
          <Icon name="chevron" size={20} color={theme.palette.text.link} />
        </View>
      </Pressable>
    </View>
  );
}

export function NetBankingPaymentContainer() {
  const dispatch = useDispatch();
  const { supportedOnPageBankList: banks, supportedDropdownBankList: others } =
    useSelector(getNetBankDetailsSelector);
  const { selectedNetBankCode, selectedNetBankLabel, selectedNetBankVia } =
    useSelector(getPaymentDataReduxState);
  const isOther = selectedNetBankVia === 'DROPDOWN';
  const selected = isOther ? 'OTHER_BANK' : selectedNetBankCode;
  return (
    <PaymentOptions
      title="Select the bank"
      options={banks}
      selected={selected}
      onSelect={(key) => dispatch(selectNetBank('ON_PAGE', key, banks))}
      icon="bank"
      form={
        selected === 'OTHER_BANK' &&
        others.length > 0 && <OtherBank chosen={isOther ? selectedNetBankLabel : undefined} />
      }
      testIDs={{
        panel: `${ID}_SECTION_CONTAINER`,
        title: `${ID}_SECTION_HEADER_TITLE`,
        list: `${ID}_BANK_LIST`,
        row: `${ID}_BANK_ITEM`,
        name: `${ID}_BANK_NAME`,
        radio: `${ID}_BANK_RADIO`,
      }}
    />
  );
}

const styles = createStyles(({ palette, texts }) => ({
  other: { gap: 6, paddingBottom: 12 },
  label: texts.small,
  field: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: Math.max(14, corner * 0.7),
    borderWidth: 1.5,
    borderRadius: corner,
    borderColor: palette.common.lightSage,
  },
  filled: { borderColor: palette.primary.main },
  pressed: { opacity: 0.6 },
  bank: { ...texts.body, flex: 1 },
  empty: { color: palette.text.link },
}));
