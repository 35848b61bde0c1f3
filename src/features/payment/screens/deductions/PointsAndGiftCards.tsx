/** Sections for reward points and gift cards, which reduce the total. Only one of them is open at a time. */
import { type ComponentProps, useState } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import type { AccordionItem } from '@/ui/views/AccordionItem';
import { getGiftCardSection, getLoyaltyDetailsSelector } from '../../state/selectors';
import { GiftCards } from './GiftCards';
import { RewardPoints } from './RewardPoints';

export type DeductionSectionProps = Pick<
  ComponentProps<typeof AccordionItem>,
  'isOpen' | 'onPress' | 'onUnfold'
>;

export function PointsAndGiftCards({ onUnfold }: Pick<DeductionSectionProps, 'onUnfold'>) {
  const [openSection, setOpenSection] = useState('');
  const { showKVZSection } = useSelector(getLoyaltyDetailsSelector);
  const { showGiftCardSection } = useSelector(getGiftCardSection);
  const getSectionProps = (name: string) => ({
    isOpen: openSection === name,
    onPress: () => setOpenSection(name),
    onUnfold,
  });
  if (!showKVZSection && !showGiftCardSection) return null;
  return (
    <View testID="PAYMENT_OTHERPAYMENTS_ACCORDIAN_VIEW" style={styles.sections}>
      {showKVZSection && <RewardPoints {...getSectionProps('points')} />}
      {showGiftCardSection && <GiftCards {...getSectionProps('gift cards')} />}
    </View>
  );
}

const styles = createStyles(() => ({ sections: { gap: 12 } }));
