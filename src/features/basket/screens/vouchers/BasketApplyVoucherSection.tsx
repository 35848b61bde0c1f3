import { useEffect } from 'react';
import { Keyboard, Pressable, Text, View } from 'react-native';
import { useSelector, useStore } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { isNesterraConcept } from '@/config/shops';
import { removeScriptFromInput } from '@/services/formValidators';
import { reportPromoCodeEvent } from '@/services/reports/cartEventData';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { useAutoDismiss } from '@/ui/useAutoDismiss';
import { Button } from '@/ui/views/Button';
import { Icon } from '@/ui/views/Icon';
import { getOtherAppliedVouchersAndPromotion } from '../../state/cart';
import {
  getRefundVoucherForm,
  resetBasketRefundVoucherForm,
  updateBasketRefundVoucherForm,
} from '../../state/forms';
import { isBasketProcessing } from '../../state/page';
import { applyVoucherAction, removeVoucherAction } from '../../state/requests';
import { reportOfferEvent } from './usePromoCodes';
import { VoucherCodeForm } from './VoucherCodeForm';

const MIN_CODE_LENGTH = 3;
const RESULT_DURATION_MS = 2000;

interface Props {
  /** Whether this is the new offers section, which has different texts and analytics events. */
  isNewOffersSection?: boolean;
}

function ApplyVoucherForm({ isNewOffersSection = false }: Props) {
  const { dispatch, getState } = useStore<RootState>();
  const form = useSelector(getRefundVoucherForm);
  const { refundCode, status, message } = form;
  const hasVouchers = useSelector(getOtherAppliedVouchersAndPromotion).length > 0;
  const clear = () => dispatch(resetBasketRefundVoucherForm());
  // In the Nesterra shop, the message stays until the shopper changes the code.
  const hasTemporaryMessage = !!message && !isNesterraConcept(BUILD_CONCEPT);
  const formWithTemporaryMessage = hasTemporaryMessage ? form : null;
  useAutoDismiss(formWithTemporaryMessage, RESULT_DURATION_MS, clear);
  // Clear the form when the last voucher is removed.
  useEffect(() => {
    if (!hasVouchers) dispatch(resetBasketRefundVoucherForm());
  }, [hasVouchers, dispatch]);

  const isReady = refundCode.length >= MIN_CODE_LENGTH;
  const updateCode = (newCode: string) =>
    dispatch(
      updateBasketRefundVoucherForm({
        refundCode: removeScriptFromInput(newCode).trim(),
        status: '',
        message: '',
      }),
    );
  const apply = () => {
    if (!isReady || isBasketProcessing(getState())) return;
    Keyboard.dismiss();
    dispatch(updateBasketRefundVoucherForm({ status: 'loading', message: '' }));
    dispatch(
      applyVoucherAction({
        refundCode,
        voucherType: 'REFUND_VOUCHER',
        isNewPromoCodeCall: isNewOffersSection,
      }),
    );
    if (isNewOffersSection) reportOfferEvent('Voucher apply clicked', refundCode);
    else {
      const data = { eventAction: 'promoapply', eventLabel: refundCode };
      void reportPromoCodeEvent({ eventType: 'APPLY_VOUCHER_OR_PROMO_CODE', data });
    }
  };
  return (
    <VoucherCodeForm
      label={isNewOffersSection ? 'Enter offer code' : 'Enter voucher code'}
      code={refundCode}
      onType={updateCode}
      onClear={clear}
      onSubmit={apply}
      button={<Button label="Apply" disabled={!isReady} onPress={apply} />}
      message={message}
      isRejected={status === 'error'}
    />
  );
}

function BasketAppliedVouchersSection({ isNewOffersSection = false }: Props) {
  const { dispatch, getState } = useStore<RootState>();
  const vouchers = useSelector(getOtherAppliedVouchersAndPromotion);
  if (!vouchers.length) return null;
  const remove = (voucherCode: string) => {
    if (isBasketProcessing(getState())) return;
    dispatch(resetBasketRefundVoucherForm());
    dispatch(
      removeVoucherAction({
        voucherCode,
        // Only decides which messages the shopper sees. The request is the same for all types.
        voucherType: 'REFUND_VOUCHER',
        isNewPromoCodeCall: isNewOffersSection,
      }),
    );
    if (isNewOffersSection) reportOfferEvent('Voucher removed', voucherCode);
  };
  return (
    <View style={styles.chips}>
      {vouchers.map(({ voucherCode }) => (
        <Pressable
          key={voucherCode}
          accessibilityRole="button"
          accessibilityLabel={`Remove ${voucherCode}`}
          onPress={() => remove(voucherCode)}
          style={({ pressed }) => [styles.chip, pressed && styles.pressed]}
        >
          <Text style={styles.code} numberOfLines={1}>
            {voucherCode}
          </Text>
          <Icon name="close" size={16} />
        </Pressable>
      ))}
    </View>
  );
}

/** Form for the code of a voucher, and a list of the vouchers that are applied to the basket. */
export const BasketApplyVoucherSection = (props: Props) => (
  <View style={styles.section}>
    <ApplyVoucherForm {...props} />
    <BasketAppliedVouchersSection {...props} />
  </View>
);

const styles = createStyles(({ palette, texts }) => ({
  section: { gap: 6 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  chip: {
    minHeight: 44,
    maxWidth: '100%',
    paddingHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    borderWidth: 1,
    borderRadius: 22,
    borderColor: palette.common.lightSage,
  },
  code: { ...texts.strong, flexShrink: 1 },
  pressed: { opacity: 0.6 },
}));

/** Names under which the web shop uses this code. */
export { ApplyVoucherForm as BasketApplyVoucherFormSection };
