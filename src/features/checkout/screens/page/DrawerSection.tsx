/** Shows the drawer that is open above the checkout page. */
import { useIsFocused } from '@react-navigation/native';
import { type ReactNode, useEffect } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { NetBankDropDownListContainer } from '@/features/payment/screens/methods/NetBankDropDownListContainer';
import {
  ChangePayModeConfirmationContainer,
  ConfirmMobileNumberContainer,
} from '@/features/payment/screens/page/Confirmations';
import { AlertManager } from '@/services/alerts/alertManager';
import { useIsInStore } from '@/services/navigation/useIsInStore';
import { createStyles } from '@/ui/theme';
import { BottomSheet, type SheetHeaderProps } from '@/ui/views/BottomSheet';
import { IconButton } from '@/ui/views/IconButton';
import {
  type CheckoutDrawer,
  getModalData,
  hideModal,
  type MobileNumberConfirmation,
  type PaymentMethodConfirmation,
} from '../../state/page';
import { MobileAddressForm } from '../addresses/MobileAddressForm';
import { MWebDeliverySlotsItemsDrawer } from '../slots/MWebDeliverySlotsItemsDrawer';
import {
  MobileQuickCheckoutPriceBreakUp,
  PriceBreakupTitle,
} from '../summary/MobileQuickCheckoutPriceBreakUp';
import { NextStepButton } from './NextStepButton';

interface DrawerDefinition {
  title: string;
  head?: (close: () => void) => SheetHeaderProps;
  testID?: string;
  content: (close: () => void, isSelfCheckout: boolean, data: never) => ReactNode;
}

const renderCloseButton = (close: () => void, testID?: string) => (
  <IconButton icon="close" label="Close" onPress={close} testID={testID} />
);

const DRAWERS: Readonly<Record<CheckoutDrawer, DrawerDefinition>> = {
  ADD_NEW_ADDRESS_DRAWER: {
    title: 'Add a new address',
    head: () => ({ headingTestID: 'shipping_address_form_heading' }),
    testID: 'quick_checkout_drawer_address_form',
    content: (_close, _isSelfCheckout, data: object) => <MobileAddressForm draftKey={data} />,
  },
  PRICE_BREAKUP_DRAWER: {
    title: 'Price breakup',
    head: () => ({ heading: <PriceBreakupTitle /> }),
    testID: 'quick_checkout_drawer_price_breakup',
    content: (close, isSelfCheckout) => (
      <MobileQuickCheckoutPriceBreakUp
        closeModal={close}
        isSelfCheckout={isSelfCheckout}
        button={<NextStepButton isSelfCheckout={isSelfCheckout} />}
      />
    ),
  },
  SHOW_MWEB_DELIVERY_SLOTS_ITEMS_DRAWER: {
    title: 'Products Eligible for Delivery on Selected Date',
    head: () => ({ headingStyle: styles.small }),
    testID: 'quick_checkout_drawer_delivery_slots',
    content: () => <MWebDeliverySlotsItemsDrawer />,
  },
  SHOW_NET_BANKING_DROPDOW_CONTAINER: {
    title: 'Select bank',
    head: (close) => ({
      headTestID: 'PAYMENT_PAGE_NETBANKING_MODAL_HEADER',
      headingTestID: 'PAYMENT_PAGE_NETBANKING_MODAL_HEADER_TITLE',
      exit: renderCloseButton(close, 'PAYMENT_PAGE_NETBANKING_MODAL_HEADER_CLOSE'),
    }),
    testID: 'PAYMENT_PAGE_NETBANKING_MODAL_CONTAINER',
    content: (close) => <NetBankDropDownListContainer closeModal={close} />,
  },
  SHOW_CHANGE_PAY_MODE_CONFIRMATION_CONTAINER: {
    title: 'Switch Payment Method ?',
    head: (close) => ({ exit: renderCloseButton(close) }),
    content: (close, _isSelfCheckout, data: PaymentMethodConfirmation) => (
      <ChangePayModeConfirmationContainer data={data} closeModal={close} />
    ),
  },
  SHOW_CONFIRM_MOBILE_NUMBER_CONTAINER: {
    title: 'Confirm Mobile Number',
    head: (close) => ({ exit: renderCloseButton(close) }),
    content: (close, _isSelfCheckout, data: MobileNumberConfirmation) => (
      <ConfirmMobileNumberContainer data={data} closeModal={close} />
    ),
  },
};

export function DrawerSection() {
  const dispatch = useDispatch();
  const isFocused = useIsFocused();
  const isSelfCheckout = useIsInStore();
  const { type, data } = useSelector(getModalData);
  const drawer = isFocused && type && DRAWERS[type];
  useEffect(() => {
    // Hides the message that delivery dates have changed, which would cover the drawer.
    if (drawer) AlertManager.dismissDeliveryInfoOnNavigation();
  }, [drawer]);
  if (!drawer) return null;
  const close = () => dispatch(hideModal());
  return (
    <BottomSheet
      title={drawer.title}
      head={drawer.head?.(close)}
      onClose={close}
      testID="quick_checkout_drawer_modal"
      outsideTestID="quick_checkout_drawer_overlay"
      pullerTestID="quick_checkout_drawer_grey_bar"
    >
      <View testID={drawer.testID} style={styles.content}>
        {drawer.content(close, isSelfCheckout, data as never)}
      </View>
    </BottomSheet>
  );
}

const styles = createStyles(({ texts }) => ({
  small: texts.title,
  content: { paddingHorizontal: 16, paddingBottom: 16 },
}));
