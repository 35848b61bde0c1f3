/** Lists the payment methods. The selected one is open and shows its form. */
import { type ComponentProps, type ComponentType, useEffect } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { selectInstorePaymentMethod } from '@/features/instore/state/paymentRequests';
import { useIsInStore } from '@/services/navigation/useIsInStore';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { AccordionItem } from '@/ui/views/AccordionItem';
import type { IconName } from '@/ui/views/Icon';
import { getHiddenProps } from '@/ui/views/Overlay';
import type { PaymentMethod, PaymentMethodRecord } from '../../state/paymentDetails';
import { selectPaymentMethodAction } from '../../state/paymentMethods';
import {
  getSelectedPaymentMethodSelector,
  getSupportedPaymentMethodsSelector,
  getZeroCostDetails,
  mustSendPaymentMethod,
} from '../../state/selectors';
import { EmiSection } from '../cards/EmiSection';
import { PayByCard } from '../cards/PayByCard';
import { TouchBlockingOverlay } from '../deductions/TouchBlockingOverlay';
import { BNPLPaymentContainer } from '../methods/BNPLPaymentContainer';
import { CashOnDeliveryPaymentContainer } from '../methods/CashOnDeliveryPaymentContainer';
import { NetBankingPaymentContainer } from '../methods/NetBankingPaymentContainer';
import { UPIPaymentContainer } from '../methods/UPIPaymentContainer';
import { WalletPaymentContainer } from '../methods/WalletPaymentContainer';
import { HandlingFeeNotice } from './HandlingFeeNotice';

const ID = 'PAYMENT_PAGE_ACCORDIAN';

/** Icons by the name that the configuration uses for them. */
const ICONS: Readonly<Record<string, IconName>> = {
  payByCard: 'card',
  emi: 'calendar',
  cod: 'cash',
  netBanking: 'bank',
  wallet: 'wallet',
  upi: 'mobile',
  bnpl: 'clock',
};

const PANELS: Partial<Record<PaymentMethod, ComponentType>> = {
  PAY_BY_CARD: PayByCard,
  EMI: EmiSection,
  NET_BANKING: NetBankingPaymentContainer,
  WALLET: WalletPaymentContainer,
  COD_PAYMENT_MODE: CashOnDeliveryPaymentContainer,
  UPI: UPIPaymentContainer,
  BNPL: BNPLPaymentContainer,
};

type Props = Pick<ComponentProps<typeof AccordionItem>, 'onUnfold'>;

interface RowProps extends Props {
  onSelect: (method: PaymentMethod) => void;
  record: PaymentMethodRecord;
  isOpen: boolean;
}

function PaymentMethodRow({ record, isOpen, onSelect, onUnfold }: RowProps) {
  const { method, title, subTitle, tabIcon, enabled } = record;
  const Panel = PANELS[method];
  return (
    <AccordionItem
      icon={ICONS[tabIcon] ?? 'card'}
      title={title}
      subtitle={subTitle}
      isOpen={isOpen}
      disabled={!enabled}
      onPress={() => onSelect(method)}
      onUnfold={onUnfold}
      testIDs={{
        frame: `${ID}_VIEW`,
        button: `${ID}_BUTTON`,
        icon: `${ID}_SUMMARY_IMAGE`,
        texts: `${ID}_SUMMARY_CONTAINER`,
        title: `${ID}_SUMMARY_TITLE`,
        subtitle: `${ID}_SUMMARY_SUBTITLE`,
        sign: `${ID}_SUMMARY_${isOpen ? 'MINIMIZE' : 'EXPAND'}_ICON`,
      }}
    >
      <View style={[styles.panel, !enabled && styles.inert]} {...getHiddenProps(!enabled)}>
        {Panel && <Panel />}
        <HandlingFeeNotice />
      </View>
    </AccordionItem>
  );
}

export function PaymentMethodList({ onUnfold }: Props) {
  const dispatch = useDispatch();
  const { getState } = useStore<RootState>();
  const selectedMethod = useSelector(getSelectedPaymentMethodSelector);
  const { enabled: isZeroCost } = useSelector(getZeroCostDetails);
  const requestMethod = useIsInStore() ? selectInstorePaymentMethod : selectPaymentMethodAction;

  useEffect(() => {
    // The backend may have calculated the cart for another method before the page was opened.
    const method = getSelectedPaymentMethodSelector(getState());
    if (method && mustSendPaymentMethod(getState())) dispatch(requestMethod(method));
  }, [dispatch, getState, requestMethod]);

  const selectMethod = (method: PaymentMethod) => {
    // If the request for the selected method has failed, the shopper can send it again with another tap.
    if (method !== selectedMethod || mustSendPaymentMethod(getState())) dispatch(requestMethod(method));
  };
  return (
    <View testID="otherPaymentMethodsSection" style={styles.methods} {...getHiddenProps(isZeroCost)}>
      {useSelector(getSupportedPaymentMethodsSelector).map((record) => (
        <PaymentMethodRow
          key={record.method}
          record={record}
          isOpen={record.method === selectedMethod}
          onSelect={selectMethod}
          onUnfold={onUnfold}
        />
      ))}
      {isZeroCost && <TouchBlockingOverlay />}
    </View>
  );
}

const styles = createStyles(() => ({
  methods: { gap: 12 },
  inert: { opacity: 0.4 },
  panel: { padding: 16, gap: 16 },
}));

/** Names under which the web shop uses this code. */
export { PaymentMethodList as MobilePaymentMethods, PaymentMethodRow as MobilePaymentMethodsAccordion };
