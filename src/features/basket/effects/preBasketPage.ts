import { PREBASKET_PAGE_REQUEST } from '@/config/actionTypes';
import { createRequestWorker, watch } from '@/services/workers';
import { fetchPreBasketSuggestions } from '../api/preBasketPage';

const canAlwaysRetry = () => true;

export const watchPreBasketPage = watch(
  PREBASKET_PAGE_REQUEST.START,
  'every',
  createRequestWorker(PREBASKET_PAGE_REQUEST, fetchPreBasketSuggestions, canAlwaysRetry),
);
