/** Every way to pay that the shop offers. The one that the cart is reckoned for is open. */
import { type ComponentType, useEffect, useRef } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { AccordionItem } from '@/ui/views/AccordionItem';
import type { IconName } from '@/ui/views/Icon';
import { hidden } from '@/ui/views/Layer';
import type { PaymentMethod, PaymentMethodRecord } from '../../state/paymentDetails';
import { needsPaymentMode, requestForChangePaymentModeAction } from '../../state/paymentMethods';
import {
  getPaymentDetailsReduxState,
  getSelectedPaymentMethodSelector,
  getSupportedPaymentMethodsSelector,
  getZeroCostEnabledStatusSelector,
} from '../../state/selectors';
import { BNPLPaymentContainer } from '../methods/BNPLPaymentContainer';
import { CashOnDeliveryPaymentContainer } from '../methods/CashOnDeliveryPaymentContainer';
import { NetBankingPaymentContainer } from '../methods/NetBankingPaymentContainer';
import { UPIPaymentContainer } from '../methods/UPIPaymentContainer';
import { WalletPaymentContainer } from '../methods/WalletPaymentContainer';
import { PaymentFraudMessage } from './PaymentFraudMessage';

const ID = 'PAYMENT_PAGE_ACCORDIAN';

/** By the configuration's names. */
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
  NET_BANKING: NetBankingPaymentContainer,
  WALLET: WalletPaymentContainer,
  COD_PAYMENT_MODE: CashOnDeliveryPaymentContainer,
  UPI: UPIPaymentContainer,
  BNPL: BNPLPaymentContainer,
};

interface Props {
  /** The shopper has opened a row, or something in it has unfolded. `tappedAt`: where the row stood in the window. */
  onUnfold: (row: View, tappedAt?: number) => void;
}

interface RowProps extends Props {
  record: PaymentMethodRecord;
  isOpen: boolean;
}

function MobilePaymentMethodsAccordion({ record, isOpen, onUnfold }: RowProps) {
  const { method, title, subTitle, tabIcon, enabled } = record;
  const dispatch = useDispatch();
  const row = useRef<View>(null);
  /** What comes by itself moves nothing. */
  const isTouched = useRef(false);
  const tappedAt = useRef<number>(undefined);
  const choose = () => {
    row.current?.measureInWindow((_left, top) => {
      tappedAt.current = top;
    });
    dispatch(requestForChangePaymentModeAction(method));
  };
  const follow = () => {
    if (!isOpen || !isTouched.current || !row.current) return;
    onUnfold(row.current, tappedAt.current);
    tappedAt.current = undefined;
  };
  const Panel = PANELS[method];
  return (
    <View
      ref={row}
      onLayout={follow}
      onStartShouldSetResponderCapture={() => {
        isTouched.current = true;
        return false;
      }}
    >
      <AccordionItem
        icon={ICONS[tabIcon] ?? 'card'}
        title={title}
        subtitle={subTitle}
        isOpen={isOpen}
        disabled={!enabled}
        onPress={() => !isOpen && choose()}
        testIDs={{
          frame: `${ID}_VIEW`,
          button: `${ID}_BUTTON`,
          icon: `${ID}_SUMMARY_IMAGE`,
          title: `${ID}_SUMMARY_TITLE`,
          subtitle: `${ID}_SUMMARY_SUBTITLE`,
          sign: `${ID}_SUMMARY_${isOpen ? 'MINIMIZE' : 'EXPAND'}_ICON`,
        }}
      >
        <View style={[styles.panel, !enabled && styles.inert]} {...hidden(!enabled)}>
          {Panel && <Panel />}
          <PaymentFraudMessage />
        </View>
      </AccordionItem>
    </View>
  );
}

export function MobilePaymentMethods({ onUnfold }: Props) {
  const dispatch = useDispatch();
  const { getState } = useStore<RootState>();
  const selected = useSelector(getSelectedPaymentMethodSelector);
  const { enabled: isPaidAlready } = useSelector(getZeroCostEnabledStatusSelector);
  useEffect(() => {
    const details = getPaymentDetailsReduxState(getState());
    const { selectedPaymentMethod: method } = details;
    if (method && needsPaymentMode(details)) dispatch(requestForChangePaymentModeAction(method));
  }, [dispatch, getState]);
  return (
    <View style={[styles.methods, isPaidAlready && styles.inert]} {...hidden(isPaidAlready)}>
      {useSelector(getSupportedPaymentMethodsSelector).map((record) => (
        <MobilePaymentMethodsAccordion
          key={record.method}
          record={record}
          isOpen={record.method === selected}
          onUnfold={onUnfold}
        />
      ))}
    </View>
  );
}

const styles = createStyles(() => ({
  methods: { gap: 12 },
  inert: { opacity: 0.4 },
  panel: { padding: 16, gap: 16 },
}));
