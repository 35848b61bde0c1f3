import { useSelector } from 'react-redux';
import { BasketLoadingOverlay } from '@/features/basket/screens/page/BasketLoader';
import { getInstoreBasketProcessingStatus } from '../../state/selectors';

export const InstoreBasketLoader = () =>
  useSelector(getInstoreBasketProcessingStatus) && <BasketLoadingOverlay />;
