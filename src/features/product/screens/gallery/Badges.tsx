/** Small labels such as "New" on the product's images. */
import { Text } from 'react-native';
import { createStyles } from '@/ui/theme';
import type { PricePromotionData } from '../../state/offers';

const BADGE_POSITIONS = new Map<string, object>([
  ['leftbottom', { left: 8, bottom: 40 }],
  ['rightbottom', { right: 8, bottom: 40 }],
]);
const DEFAULT_POSITION = { left: 0, bottom: 0 };

interface Props {
  productBadge?: PricePromotionData['badges'];
  /** URL of the brand's logo. The logo is in the lower right corner and replaces the badges there. */
  sisLogoBadge?: string;
}

export function Badges({ productBadge = [], sisLogoBadge }: Props) {
  const isCoveredByLogo = (position?: string) => sisLogoBadge && position === 'rightbottom';
  // The favourite button is in the upper right corner.
  const isCovered = (position?: string) => position === 'righttop' || isCoveredByLogo(position);
  return productBadge
    .filter(({ visibility, visible, badges }) => (visibility || visible) && badges?.title)
    .filter(({ position }) => !isCovered(position))
    .map(({ position = '', badges }, index) => (
      <Text
        key={index}
        style={[styles.badge, BADGE_POSITIONS.get(position) ?? DEFAULT_POSITION]}
        numberOfLines={1}
      >
        {badges?.title}
      </Text>
    ));
}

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
