import { useState } from 'react';
import { useSelector, useStore } from 'react-redux';
import { getUnbxdUniqueId } from '@/features/catalogue/state/searchRecords';
import { reportCustomEvent } from '@/services/reports';
import { getCartEventData } from '@/services/reports/cartEventData';
import { triggerUnbxdEvent } from '@/services/reports/searchTracker';
import { getUserResponse } from '@/services/session/user';
import type { RootState } from '@/shell/store/reducers';
import { Button } from '@/ui/views/Button';
import { ChoiceChips } from '@/ui/views/ChoiceChips';
import { getCartEntries } from '../../state/cart';
import { hideCartDrawer, type ItemDrawer } from '../../state/page';
import { getMaxQuantity, getUnitsOfSameEntryInOtherRows } from '../../state/quantities';
import { updateBasketItemQtyAction } from '../../state/requests';
import { DrawerSheet, SHEET_MARGIN } from './DrawerSheet';

export function SelectQuantityDrawer({ item, stepCard: isInCombo }: ItemDrawer) {
  const { dispatch, getState } = useStore<RootState>();
  const unitsOfSameEntry = useSelector((state: RootState) =>
    getUnitsOfSameEntryInOtherRows(getCartEntries(state), item),
  );
  const maxQuantity = Math.max(1, getMaxQuantity(item, unitsOfSameEntry));
  // If the backend has rejected the current quantity, select the highest possible quantity instead.
  const [newQuantity, setQuantity] = useState(item.error ? maxQuantity : item.quantity);
  const choices = Array.from({ length: maxQuantity }, (_, index) => ({
    value: index + 1,
    label: String(index + 1),
  }));
  const saveAndClose = () => {
    dispatch(hideCartDrawer());
    if (newQuantity === item.quantity) return;
    dispatch(updateBasketItemQtyAction({ item, newQuantity }));
    const data = { eventLabel: isInCombo ? 'combo' : 'product', eventValue: newQuantity };
    void reportCustomEvent(getCartEventData({ eventType: 'CHANGE_QTY_EVENT', data }));
    const pid = getUnbxdUniqueId(item.colorVariantCode || item.code);
    void triggerUnbxdEvent({
      customerPK: getUserResponse(getState()).data.customerPK,
      action: 'cart',
      data: { pid, qty: String(newQuantity), variantId: '' },
    });
  };
  return (
    <DrawerSheet title="Select Quantity">
      <ChoiceChips choices={choices} chosen={newQuantity} onChoose={setQuantity} margin={SHEET_MARGIN} />
      <Button label="SELECT" onPress={saveAndClose} />
    </DrawerSheet>
  );
}
