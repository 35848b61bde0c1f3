/** Where the member's page leads. */
import { navigate } from '@/services/navigation/navigation';

export const COUPONS = 'My coupons';

export const renew = () => navigate('/enroll/membership', { isRenew: true });
export const openProfile = () => navigate('/my-account/profile');
