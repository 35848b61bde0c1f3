/** What comes up over either step of the checkout. */
import { useIsFocused } from '@react-navigation/native';
import { type ReactNode, useEffect } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { NetBankDropDownListContainer } from '@/features/payment/screens/methods/NetBankDropDownListContainer';
import { AlertManager } from '@/services/alerts/alertManager';
import { useIsInStore } from '@/services/navigation/useIsInStore';
import { createStyles } from '@/ui/theme';
import { BottomSheet } from '@/ui/views/BottomSheet';
import { type CheckoutDrawer, getModalData, hideModal } from '../../state/page';
import { MobileAddressForm } from '../addresses/MobileAddressForm';
import { MWebDeliverySlotsItemsDrawer } from '../slots/MWebDeliverySlotsItemsDrawer';
import { MobileQuickCheckoutPriceBreakUp } from '../summary/MobileQuickCheckoutPriceBreakUp';
import { StepButton } from './StepButton';

interface Drawer {
  label: string;
  testID: string;
  content: (close: () => void, isSelfCheckout: boolean) => ReactNode;
}

const DRAWERS: Readonly<Record<CheckoutDrawer, Drawer>> = {
  ADD_NEW_ADDRESS_DRAWER: {
    label: 'Add a new address',
    testID: 'quick_checkout_drawer_address_form',
    content: () => <MobileAddressForm />,
  },
  PRICE_BREAKUP_DRAWER: {
    label: 'Price breakup',
    testID: 'quick_checkout_drawer_price_breakup',
    content: (close, isSelfCheckout) => (
      <MobileQuickCheckoutPriceBreakUp
        closeModal={close}
        isSelfCheckout={isSelfCheckout}
        button={<StepButton isSelfCheckout={isSelfCheckout} />}
      />
    ),
  },
  SHOW_MWEB_DELIVERY_SLOTS_ITEMS_DRAWER: {
    label: 'Products Eligible for Delivery on Selected Date',
    testID: 'quick_checkout_drawer_delivery_slots',
    content: () => <MWebDeliverySlotsItemsDrawer />,
  },
  SHOW_NET_BANKING_DROPDOW_CONTAINER: {
    label: 'Select bank',
    testID: 'PAYMENT_PAGE_NETBANKING_MODAL_CONTAINER',
    content: (close) => <NetBankDropDownListContainer closeModal={close} />,
  },
};

export function DrawerSection() {
  const dispatch = useDispatch();
  const isFocused = useIsFocused();
  const isSelfCheckout = useIsInStore();
  const { type } = useSelector(getModalData);
  const drawer = isFocused && type && DRAWERS[type];
  useEffect(() => {
    // A message about the page would lie on top.
    if (drawer) AlertManager.dismissDeliveryInfoOnNavigation();
  }, [drawer]);
  if (!drawer) return null;
  const close = () => dispatch(hideModal());
  return (
    <BottomSheet
      label={drawer.label}
      onClose={close}
      testID="quick_checkout_drawer_modal"
      outsideTestID="quick_checkout_drawer_overlay"
      pullerTestID="quick_checkout_drawer_grey_bar"
    >
      <View testID={drawer.testID} style={styles.content}>
        {drawer.content(close, isSelfCheckout)}
      </View>
    </BottomSheet>
  );
}

const styles = createStyles(() => ({
  content: { paddingHorizontal: 16, paddingBottom: 16 },
}));
