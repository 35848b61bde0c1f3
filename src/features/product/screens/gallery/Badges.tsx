/** The product's promotions on small tags over its pictures. */
import { Text } from 'react-native';
import { createStyles } from '@/ui/theme';
import type { PricePromotionData } from '../../state/offers';

const PLACES = new Map<string, object>([
  ['leftbottom', { left: 8, bottom: 40 }],
  ['rightbottom', { right: 8, bottom: 40 }],
]);
const ELSEWHERE = { left: 0, bottom: 0 };

interface Props {
  productBadge?: PricePromotionData['badges'];
  /** The logo of a brand has the lower right corner to itself. */
  sisLogoBadge?: string;
}

export const Badges = ({ productBadge = [], sisLogoBadge }: Props) =>
  productBadge
    .filter(({ visibility, visible, badges }) => (visibility || visible) && badges?.title)
    // The heart is at the upper right.
    .filter(({ position }) => position !== 'righttop' && !(sisLogoBadge && position === 'rightbottom'))
    .map(({ position = '', badges }, at) => (
      <Text key={at} style={[styles.badge, PLACES.get(position) ?? ELSEWHERE]} numberOfLines={1}>
        {badges?.title}
      </Text>
    ));

const styles = createStyles(({ palette, typography }) => ({
  badge: {
    position: 'absolute',
    maxWidth: '45%',
    paddingHorizontal: 8,
    paddingVertical: 5,
    borderRadius: 2,
    overflow: 'hidden',
    fontFamily: typography.fontFamilyBold,
    fontSize: 11,
    textTransform: 'uppercase',
    color: palette.text.primary,
    backgroundColor: palette.background.white,
    pointerEvents: 'none',
  },
}));
