/** Link to a list of the banks that offer payment in instalments, and the dialog with this list. */
import { useState } from 'react';
import { Pressable, Text } from 'react-native';
import { useSelector } from 'react-redux';
import { toList } from '@/services/records';
import { useRequest } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { HelpIcon } from '@/ui/views/HelpIcon';
import { Icon } from '@/ui/views/Icon';
import { LoadingOrError } from '@/ui/views/LoadingOrError';
import { Spinner } from '@/ui/views/Spinner';
import { TextButton } from '@/ui/views/TextButton';
import { emiPlans, getPricePromotionResponse } from '../../state/offers';
import { DetailsPage } from '../DetailsPage';
import { InstallmentContent } from './InstallmentContent';

interface Props {
  /** "cart" in the basket, which has its own button and opens the dialog with `showDialog`. */
  from?: string;
  showDialog?: boolean;
  /** Called when the shopper closes the dialog, so that the basket resets `showDialog`. */
  onClickCloseDialog?: (isShown: false) => void;
  /** Whether a text with the lowest monthly instalment opens the dialog, instead of a "Details" link. */
  hasTeaser?: boolean;
}

function InstallmentTeaser({ onPress }: { onPress: () => void }) {
  const { emiData } = useSelector(getPricePromotionResponse).data;
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [styles.teaser, pressed && styles.pressed]}
    >
      <Icon name="card" size={20} />
      <Text style={styles.text}>
        {'Pay in installments starting from '}
        <Text style={styles.amount}>{emiData?.priceData?.formattedValue}</Text>
        {'\u00A0/month.'}
      </Text>
      <HelpIcon />
    </Pressable>
  );
}

/** Opens the dialog from a "Details" link or, if `hasTeaser` is set, from a text with the lowest monthly instalment. */
export function InstallmentDialog({
  from,
  showDialog = false,
  onClickCloseDialog,
  hasTeaser = false,
}: Props) {
  const [isTapped, setTapped] = useState(false);
  const isOpen = isTapped || showDialog;
  const hasDetailsLink = !hasTeaser && from !== 'cart';
  // Loads the plans when the dialog opens, unless they are already loaded.
  const plans = useRequest(emiPlans, isOpen ? {} : undefined, { reload: 'never' });
  const open = () => setTapped(true);
  const close = () => {
    setTapped(false);
    onClickCloseDialog?.(false);
  };
  return (
    <>
      {hasTeaser && <InstallmentTeaser onPress={open} />}
      {hasDetailsLink && (
        <TextButton
          label="Details"
          onPress={open}
          testID="pdp_installmentDialog_detail_button"
          labelTestID="pdp_installmentDialog_detail_text"
        />
      )}
      {isOpen && (
        <DetailsPage
          title="Eligible Banks"
          onClose={close}
          testID="pdp_installmentDialog_main_container"
          titleTestID="pdp_installmentDialog_header_text"
          closeTestID="pdp_installmentDialog_close_button"
          closeIconTestID="pdp_installmentDialog_closeIcon"
        >
          {plans.fetched && !plans.error ? (
            <InstallmentContent banks={toList(plans.data.emiPartnerBankList)} />
          ) : (
            <LoadingOrError requestState={plans}>
              <Spinner style={styles.spinner} />
            </LoadingOrError>
          )}
        </DetailsPage>
      )}
    </>
  );
}

const styles = createStyles(({ typography, texts }) => ({
  teaser: { paddingVertical: 12, marginVertical: -12, flexDirection: 'row', alignItems: 'center', gap: 8 },
  pressed: { opacity: 0.6 },
  spinner: { flex: 1 },
  text: { flexShrink: 1, ...texts.body },
  amount: { fontFamily: typography.fontFamilySemibold },
}));
