import { useDispatch, useSelector } from 'react-redux';
import { toList } from '@/services/records';
import { updatePaymentDataWithWalletDataAction } from '../../state/paymentDetails';
import { getPaymentData, getSupportedWalletsSelector } from '../../state/selectors';
import { PaymentOptions } from './PaymentOptions';

const ID = 'PAYMENT_PAGE_WALLET';

export function WalletPaymentContainer() {
  const dispatch = useDispatch();
  return (
    <PaymentOptions
      title="Select the wallet"
      options={toList(useSelector(getSupportedWalletsSelector))}
      selected={useSelector(getPaymentData).selectedWalletCode}
      onSelect={(selectedWalletCode) =>
        dispatch(updatePaymentDataWithWalletDataAction({ enablePayNowButton: true, selectedWalletCode }))
      }
      icon="wallet"
      testIDs={{
        panel: `${ID}_SECTION_CONTAINER`,
        title: `${ID}_SECTION_HEADER_TITLE`,
        list: `${ID}_LIST_CONTAINER`,
        row: `${ID}_ITEM_CONTAINER`,
        name: `${ID}_ITEM_NAME`,
        radio: `${ID}_ITEM_RADIO`,
      }}
    />
  );
}
