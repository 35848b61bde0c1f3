/** Every way to pay that the shop offers. The one that the cart is reckoned for is open. */
import { type ComponentType, useEffect } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { AccordionItem } from '@/ui/views/AccordionItem';
import type { IconName } from '@/ui/views/Icon';
import { hidden } from '@/ui/views/Layer';
import type { PaymentMethod } from '../../state/paymentDetails';
import { needsPaymentMode, requestForChangePaymentModeAction } from '../../state/paymentMethods';
import {
  getPaymentDetailsReduxState,
  getSelectedPaymentMethodSelector,
  getSupportedPaymentMethodsSelector,
  getZeroCostEnabledStatusSelector,
} from '../../state/selectors';
import { CashOnDeliveryPaymentContainer } from '../methods/CashOnDeliveryPaymentContainer';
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
  COD_PAYMENT_MODE: CashOnDeliveryPaymentContainer,
};

export function MobilePaymentMethods() {
  const dispatch = useDispatch();
  const { getState } = useStore<RootState>();
  const methods = useSelector(getSupportedPaymentMethodsSelector);
  const selected = useSelector(getSelectedPaymentMethodSelector);
  const { enabled: isPaidAlready } = useSelector(getZeroCostEnabledStatusSelector);
  useEffect(() => {
    const details = getPaymentDetailsReduxState(getState());
    const { selectedPaymentMethod: method } = details;
    if (method && needsPaymentMode(details)) dispatch(requestForChangePaymentModeAction(method));
  }, [dispatch, getState]);
  return (
    <View style={[styles.methods, isPaidAlready && styles.inert]} {...hidden(isPaidAlready)}>
      {methods.map(({ method, title, subTitle, tabIcon, enabled }) => {
        const isOpen = method === selected;
        const Panel = PANELS[method];
        return (
          <AccordionItem
            key={method}
            icon={ICONS[tabIcon] ?? 'card'}
            title={title}
            subtitle={subTitle}
            isOpen={isOpen}
            disabled={!enabled}
            onPress={() => !isOpen && dispatch(requestForChangePaymentModeAction(method))}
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
        );
      })}
    </View>
  );
}

const styles = createStyles(() => ({
  methods: { gap: 12 },
  inert: { opacity: 0.4 },
  panel: { padding: 16, gap: 16 },
}));
