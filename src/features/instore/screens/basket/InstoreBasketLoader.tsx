import { useSelector } from 'react-redux';
import { BusyOverlay } from '@/features/basket/screens/page/BasketProcessingOverlay';
import { isInstoreBasketBusy } from '../../state/selectors';

export const InstoreBasketLoader = () => useSelector(isInstoreBasketBusy) && <BusyOverlay />;
