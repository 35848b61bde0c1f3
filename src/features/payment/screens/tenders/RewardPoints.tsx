import { useEffect, useState } from 'react';
import { Keyboard, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { updateKvzPointsRequest } from '@/features/instore/state/paymentRequests';
import { getFormattedPrice } from '@/services/amounts';
import { getOnlyNumbersWithDecimalPointFromValue } from '@/services/formValidators';
import { useIsInStore } from '@/services/navigation/useIsInStore';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { AccordionItem } from '@/ui/views/AccordionItem';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { Button } from '@/ui/views/Button';
import { FieldButton } from '@/ui/views/FieldButton';
import { Icon } from '@/ui/views/Icon';
import { TextField } from '@/ui/views/TextField';
import { clearApplyKvzPointsFormAction } from '../../state/paymentDetails';
import {
  applyKvzPointsActions,
  convertKVZPointsToRupees,
  getUpdatedKvzPointsWithRupeesState,
} from '../../state/points';
import { getClearApplyKvzPointsFormStateSelector, getLoyaltyDetailsSelector } from '../../state/selectors';
import type { TenderProps } from './OtherTenders';

const ID = 'PAYMENT_KVZ';

/** Points that are on the cart can only be taken off it; then another number can be entered. */
export function RewardPoints(place: TenderProps) {
  const dispatch = useDispatch();
  const limits = useSelector(getLoyaltyDetailsSelector);
  const { totalAvailablePoints, maxRedeemablePoints, minRedeemablePoints, valuePerPoint } = limits;
  const redeemed = getFormattedPrice(limits.currentRedeemedPoints);
  const [typed, setTyped] = useState('');

  const isTakenOff = useSelector(getClearApplyKvzPointsFormStateSelector);
  useEffect(() => {
    if (!isTakenOff) return;
    setTyped('');
    dispatch(clearApplyKvzPointsFormAction(false));
  }, [isTakenOff, dispatch]);

  const entry = getUpdatedKvzPointsWithRupeesState(typed, limits);
  const rupees = redeemed ? convertKVZPointsToRupees(redeemed, valuePerPoint) : entry.kvzPointsInRupees;
  const request = useIsInStore() ? updateKvzPointsRequest : applyKvzPointsActions;
  const apply = () => {
    // The answer would stand behind it.
    Keyboard.dismiss();
    dispatch(request({ userKvzPoints: redeemed ? 0 : typed }));
  };
  return (
    <AccordionItem
      icon="star"
      title="Kelvara Reward Points"
      gain={redeemed ? `Your savings: ${rupees}` : ''}
      {...place}
      testIDs={{
        frame: `${ID}_ACCORDIAN_VIEW`,
        button: `${ID}_ACCORDIAN_BUTTON`,
        icon: `${ID}_ICON`,
        texts: `${ID}_ACCORDIANSUMMARY_VIEW`,
        title: `${ID}_SUMMARY_TEXT`,
        gain: `${ID}_YOURSAVINGSMESSAGE_TEXT`,
        sign: `${ID}_${place.isOpen ? 'MINIMIZE' : 'EXPAND'}_ICON`,
      }}
    >
      <View style={styles.content}>
        <Text testID={`${ID}_AVAILABLEPOINTS_TEXT`} style={styles.good}>
          You have a total of {totalAvailablePoints} Kelvara reward points. For this order, you can redeem a
          maximum of {maxRedeemablePoints} points worth INR{' '}
          {convertKVZPointsToRupees(maxRedeemablePoints, valuePerPoint)}.
        </Text>
        <View style={styles.fields}>
          <View style={styles.field}>
            <TextField
              label="KVZ Points"
              labelTestID={`${ID}_POINTS_TEXT`}
              testID={`${ID}_USERKVZPOINTS_FIELD`}
              placeholder="KVZ"
              value={redeemed ? String(redeemed) : typed}
              onChangeText={(text) => setTyped(getOnlyNumbersWithDecimalPointFromValue(text))}
              readOnly={redeemed > 0}
              error={!redeemed && entry.errorStatus}
              keyboardType="decimal-pad"
              returnKeyType="done"
            >
              {redeemed > 0 && (
                <Icon name="tick" size={20} color={statusColors.good} testID={`${ID}_APPLIED_ICON`} />
              )}
              {!redeemed && !!typed && (
                <FieldButton
                  icon="close"
                  label="Clear"
                  onPress={() => setTyped('')}
                  testID={`${ID}_CLEAR_BUTTON`}
                  iconTestID={`${ID}_CLEAR_ICON`}
                />
              )}
            </TextField>
          </View>
          <View style={styles.arrow}>
            <Icon name="back" size={20} testID={`${ID}_POINTSTORUPEES_ICON`} />
          </View>
          <View style={styles.field}>
            <TextField
              label="Your savings"
              labelTestID={`${ID}_YOURSAVINGS_TEXT`}
              testID={`${ID}_USERKVZPOINTSINRUPEES_FIELD`}
              value={`₹ ${rupees}`}
              readOnly
            />
          </View>
        </View>
        <Button
          label={redeemed ? 'CHANGE' : 'Apply'}
          outlined
          disabled={!redeemed && !entry.enableApplyButton}
          onPress={apply}
          testID={`${ID}_APPLYCHANGE_BUTTON`}
          labelTestID={`${ID}_APPLYCHANGE_TEXT`}
        />
        {redeemed > 0 && (
          <AnnouncedText testID={`${ID}_APPLIEDKVZMESSAGE_TEXT`} style={styles.good}>
            YAY! You applied {redeemed} KVZ points/ ₹{rupees} for this purchase!!
          </AnnouncedText>
        )}
        <Text
          testID={`${ID}_NOTEERRORMESSAGE_TEXT`}
          style={!redeemed && entry.errorStatus ? styles.error : styles.note}
        >
          Please note, a minimum of {minRedeemablePoints} points need to be redeemed.
        </Text>
      </View>
    </AccordionItem>
  );
}

const styles = createStyles(({ texts }) => ({
  content: { padding: 16, gap: 12 },
  good: { ...texts.small, color: statusColors.good },
  note: texts.small,
  error: texts.error,
  fields: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  field: { flex: 1 },
  arrow: { transform: [{ scaleX: -1 }] },
}));
