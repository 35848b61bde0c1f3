import { useEffect, useState } from 'react';
import { Keyboard, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { applyInstoreRewardPoints } from '@/features/instore/state/paymentRequests';
import { roundPrice } from '@/services/amounts';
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
import { setMustClearPointsForm } from '../../state/paymentDetails';
import { applyRewardPoints, checkTypedPoints, convertPointsToRupees } from '../../state/points';
import { getLoyaltyDetailsSelector, mustClearPointsForm } from '../../state/selectors';
import type { DeductionSectionProps } from './PointsAndGiftCards';

const ID = 'PAYMENT_KVZ';

/**
 * Section for paying with reward points. To change the number of points, the shopper must first remove the applied
 * ones.
 */
export function RewardPoints(sectionProps: DeductionSectionProps) {
  const dispatch = useDispatch();
  const points = useSelector(getLoyaltyDetailsSelector);
  const { totalAvailablePoints, maxRedeemablePoints, minRedeemablePoints, valuePerPoint } = points;
  const appliedPoints = roundPrice(points.currentRedeemedPoints);
  const [typedPoints, setTypedPoints] = useState('');

  const mustClearForm = useSelector(mustClearPointsForm);
  useEffect(() => {
    if (!mustClearForm) return;
    setTypedPoints('');
    dispatch(setMustClearPointsForm(false));
  }, [mustClearForm, dispatch]);

  const {
    kvzPointsInRupees: typedPointsInRupees,
    enableApplyButton,
    errorStatus: isEntryInvalid,
  } = checkTypedPoints(typedPoints, points);
  const rupees = appliedPoints ? convertPointsToRupees(appliedPoints, valuePerPoint) : typedPointsInRupees;
  const hasError = !appliedPoints && isEntryInvalid;
  const requestAction = useIsInStore() ? applyInstoreRewardPoints : applyRewardPoints;
  const applyOrRemove = () => {
    // The keyboard would hide the result.
    Keyboard.dismiss();
    dispatch(requestAction({ userKvzPoints: appliedPoints ? 0 : typedPoints }));
  };
  return (
    <AccordionItem
      icon="star"
      title="Kelvara Reward Points"
      gain={appliedPoints ? `Your savings: ${rupees}` : ''}
      {...sectionProps}
      testIDs={{
        frame: `${ID}_ACCORDIAN_VIEW`,
        button: `${ID}_ACCORDIAN_BUTTON`,
        icon: `${ID}_ICON`,
        texts: `${ID}_ACCORDIANSUMMARY_VIEW`,
        title: `${ID}_SUMMARY_TEXT`,
        gain: `${ID}_YOURSAVINGSMESSAGE_TEXT`,
        sign: `${ID}_${sectionProps.isOpen ? 'MINIMIZE' : 'EXPAND'}_ICON`,
      }}
    >
      <View style={styles.content}>
        <Text testID={`${ID}_AVAILABLEPOINTS_TEXT`} style={styles.good}>
          You have a total of {totalAvailablePoints} Kelvara reward points. For this order, you can redeem a
          maximum of {maxRedeemablePoints} points worth INR{' '}
          {convertPointsToRupees(maxRedeemablePoints, valuePerPoint)}.
        </Text>
        <View style={styles.fields}>
          <View style={styles.field}>
            <TextField
              label="KVZ Points"
              labelTestID={`${ID}_POINTS_TEXT`}
              testID={`${ID}_USERKVZPOINTS_FIELD`}
              placeholder="KVZ"
              value={appliedPoints ? String(appliedPoints) : typedPoints}
              onChangeText={(text) => setTypedPoints(getOnlyNumbersWithDecimalPointFromValue(text))}
              readOnly={appliedPoints > 0}
              error={hasError}
              keyboardType="decimal-pad"
              returnKeyType="done"
            >
              {appliedPoints > 0 && (
                <Icon name="tick" size={20} color={statusColors.good} testID={`${ID}_APPLIED_ICON`} />
              )}
              {!appliedPoints && !!typedPoints && (
                <FieldButton
                  icon="close"
                  label="Clear"
                  onPress={() => setTypedPoints('')}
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
          label={appliedPoints ? 'CHANGE' : 'Apply'}
          outlined
          disabled={!appliedPoints && !enableApplyButton}
          onPress={applyOrRemove}
          testID={`${ID}_APPLYCHANGE_BUTTON`}
          labelTestID={`${ID}_APPLYCHANGE_TEXT`}
        />
        {appliedPoints > 0 && (
          <AnnouncedText testID={`${ID}_APPLIEDKVZMESSAGE_TEXT`} style={styles.good}>
            YAY! You applied {appliedPoints} KVZ points/ ₹{rupees} for this purchase!!
          </AnnouncedText>
        )}
        <Text testID={`${ID}_NOTEERRORMESSAGE_TEXT`} style={hasError ? styles.error : styles.note}>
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
