import { PREBASKET_PAGE_REQUEST } from '@/config/actionTypes';
import { requestWorker, watch } from '@/services/workers';
import { preBasketPageApi } from '../api/preBasketPage';

export const watchPreBasketPage = watch(
  PREBASKET_PAGE_REQUEST.START,
  'every',
  requestWorker(PREBASKET_PAGE_REQUEST, preBasketPageApi, () => true),
);
