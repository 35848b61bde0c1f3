import { Pressable, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { showModal } from '@/features/checkout/state/page';
import { createStyles, theme } from '@/ui/theme';
import { cornerRadius } from '@/ui/theme/brand';
import { Icon } from '@/ui/views/Icon';
import { selectNetBankAction } from '../../state/netBanking';
import { getNetBankDetailsSelector, getPaymentData } from '../../state/selectors';
import { PaymentOptions } from './PaymentOptions';

const ID = 'PAYMENT_PAGE_NETBANKING';

/** Field that opens a list of the banks that aren't on the page. */
function OtherBankField({ bankName }: { bankName?: string }) {
  const dispatch = useDispatch();
  return (
    <View testID={`${ID}_OTHER_BANK`} style={styles.other}>
      <Text testID={`${ID}_OTHER_BANK_DROPDOWN_LABEL`} style={styles.label}>
        Select bank
      </Text>
      <Pressable
        testID={`${ID}_OTHER_BANK_DROPDOWN_SELECT`}
        style={({ pressed }) => [styles.field, !!bankName && styles.filled, pressed && styles.pressed]}
        onPress={() => dispatch(showModal({ type: 'SHOW_NET_BANKING_DROPDOW_CONTAINER' }))}
        accessibilityRole="button"
        accessibilityLabel={`Select bank${bankName ? `: ${bankName}` : ''}`}
      >
        <Text style={[styles.bank, !bankName && styles.empty]} numberOfLines={1}>
          {bankName || 'Bank name'}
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
  const { supportedOnPageBankList: banks, supportedDropdownBankList: otherBanks } =
    useSelector(getNetBankDetailsSelector);
  const { selectedNetBankCode, selectedNetBankLabel, selectedNetBankVia } = useSelector(getPaymentData);
  const isOtherBank = selectedNetBankVia === 'DROPDOWN';
  const selectedKey = isOtherBank ? 'OTHER_BANK' : selectedNetBankCode;
  return (
    <PaymentOptions
      title="Select the bank"
      options={banks}
      selected={selectedKey}
      onSelect={(key) => dispatch(selectNetBankAction('ON_PAGE', key, banks))}
      icon="bank"
      form={
        selectedKey === 'OTHER_BANK' &&
        otherBanks.length > 0 && <OtherBankField bankName={isOtherBank ? selectedNetBankLabel : undefined} />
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
    paddingHorizontal: Math.max(14, cornerRadius * 0.7),
    borderWidth: 1.5,
    borderRadius: cornerRadius,
    borderColor: palette.common.lightSage,
  },
  filled: { borderColor: palette.primary.main },
  pressed: { opacity: 0.6 },
  bank: { ...texts.body, flex: 1 },
  empty: { color: palette.text.link },
}));
