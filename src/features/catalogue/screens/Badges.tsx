import { Text } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { getBadgePosition } from '@/features/catalogue/state/searchRecords';
import { createStyles } from '@/ui/theme';

export interface TileBadge {
  text?: string;
  /** Number from 1 to 6 that `getBadgePosition` converts to a position on the image. */
  position?: string | number;
}

/** Numbers for `TileBadge.position`, by the names that the content service uses. */
export const badgePositions: Readonly<Record<string, number>> = {
  lefttop: 1,
  righttop: 2,
  leftbottom: 3,
  rightbottom: 4,
};

const bottomLeft = { left: 8, bottom: 8 };
const commonPositionStyles = {
  'left-top': { left: 8, top: 8 },
  // Hidden, because the heart button is in this corner.
  'right-top': { display: 'none' },
  'left-bottom': bottomLeft,
  'right-bottom': { right: 8, bottom: 8 },
  'mobile-centre': { left: 65, bottom: 8 },
  'desktop-centre': { left: 8, top: 45 },
} as const;
const positionStyles: Readonly<Record<string, object>> =
  BUILD_CONCEPT === 'nesterra'
    ? {
        ...commonPositionStyles,
        'left-top': { left: 0, bottom: 8 },
        'right-top': { left: 8, bottom: 35 },
        'right-bottom': bottomLeft,
        'mobile-centre': { left: 12, top: 45 },
      }
    : commonPositionStyles;

/** Shows badges, such as "New", on top of a product image. The image must be in the same container. */
export const Badges = ({ badges }: { badges: readonly TileBadge[] }) =>
  badges.map(({ text, position }, index) => (
    <Text
      key={index}
      testID="plp_listItem_badge"
      style={[styles.badge, positionStyles[getBadgePosition(position) ?? '']]}
      numberOfLines={1}
    >
      {text}
    </Text>
  ));

const styles = createStyles(({ palette, typography }) => ({
  badge: {
    position: 'absolute',
    maxWidth: '75%',
    paddingHorizontal: 9,
    paddingVertical: 5,
    borderRadius: 2,
    overflow: 'hidden',
    fontFamily: typography.fontFamilyBold,
    fontSize: 10,
    textTransform: 'uppercase',
    color: palette.text.primary,
    backgroundColor: palette.background.white,
  },
}));
