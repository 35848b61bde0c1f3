/** Links on the member's page that several components share. */
import { navigate } from '@/services/navigation/navigation';

export const COUPONS_TITLE = 'My coupons';

export const openRenewalPage = () => navigate('/enroll/membership', { isRenew: true });
export const openProfilePage = () => navigate('/my-account/profile');
