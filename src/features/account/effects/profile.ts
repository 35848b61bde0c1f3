import { GET_PROFILE } from '@/config/actionTypes';
import { requestWorker, watch } from '@/services/workers';
import { getProfileApi } from '../api/profile';

export const watchGetProfile = watch(GET_PROFILE.START, 'every', requestWorker(GET_PROFILE, getProfileApi));
