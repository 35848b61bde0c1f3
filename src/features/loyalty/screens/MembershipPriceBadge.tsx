import { DEFAULT_ASSETS_URL } from '@/config/appConstants';
import { BUILD_CONCEPT } from '@/config/build';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { createStyles } from '@/ui/theme';

const BADGE_URL = `${DEFAULT_ASSETS_URL}website_images/static-pages/brand_exp/images/${BUILD_CONCEPT}/membershipPriceIcon.png`;

/** Badge beside a price that is lower for members. */
export const MembershipPriceBadge = ({ testID }: { testID?: string }) => (
  <RemoteImage source={BADGE_URL} alt="Member price" fit="contain" style={styles.badge} testID={testID} />
);

const styles = createStyles(() => ({ badge: { width: 60, height: 20 } }));
