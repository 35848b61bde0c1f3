/** Beside the ways to pay: what takes something off the total first. One is open at a time. */
import { type ComponentProps, useState } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import type { AccordionItem } from '@/ui/views/AccordionItem';
import { getAppliedGiftCardsListSelector, getLoyaltyDetailsSelector } from '../../state/selectors';
import { GiftCards } from './GiftCards';
import { RewardPoints } from './RewardPoints';

export type TenderProps = Pick<ComponentProps<typeof AccordionItem>, 'isOpen' | 'onPress' | 'onUnfold'>;

export function OtherTenders({ onUnfold }: Pick<TenderProps, 'onUnfold'>) {
  const [open, setOpen] = useState('');
  const { showKVZSection } = useSelector(getLoyaltyDetailsSelector);
  const { showGiftCardSection } = useSelector(getAppliedGiftCardsListSelector);
  const tender = (name: string) => ({ isOpen: open === name, onPress: () => setOpen(name), onUnfold });
  if (!showKVZSection && !showGiftCardSection) return null;
  return (
    <View testID="PAYMENT_OTHERPAYMENTS_ACCORDIAN_VIEW" style={styles.tenders}>
      {showKVZSection && <RewardPoints {...tender('points')} />}
      {showGiftCardSection && <GiftCards {...tender('gift cards')} />}
    </View>
  );
}

const styles = createStyles(() => ({ tenders: { gap: 12 } }));
