import type { ReactNode } from 'react';
import { createStyles, theme } from '../theme';
import { cornerRadius } from '../theme/brand';
import { BrandBackground } from './BrandBackground';
import { Icon, type IconName } from './Icon';

interface Props {
  icon: IconName;
  iconTestID?: string;
  children: ReactNode;
}

/** Card with a large icon and a message, for a screen that has no other content. */
export const NoticeCard = ({ icon, iconTestID, children }: Props) => (
  <BrandBackground isCentred style={styles.card}>
    <Icon name={icon} size={56} color={theme.palette.text.primary} testID={iconTestID} />
    {children}
  </BrandBackground>
);

const styles = createStyles(() => ({
  card: { alignItems: 'center', gap: 12, padding: 24, borderRadius: cornerRadius },
}));
