/** Appointments for advice by phone or video. The app has no page for them. The code is shared with the web shop. */
import { call, put } from 'typed-redux-saga';
import type { RequestGroup } from '@/config/actionGroup';
import { AUDIO_VIDEO_APPOINTMENT, AUDIO_VIDEO_FEATURE, AUDIO_VIDEO_TIME_SLOT } from '@/config/actionTypes';
import { logForDeveloper } from '@/platform/log';
import { toApiFailure } from '@/services/http';
import { watch } from '@/services/workers';
import { audioVideoAppointmentApi, audioVideoFeatureApi, audioVideoTimeSlotApi } from '../api/appointments';
import {
  type Appointment,
  audioVideoAppointmentFailure,
  audioVideoAppointmentSuccess,
} from '../state/appointments';

const createQueryWatcher = <Query>(group: RequestGroup, fetchData: (query: Query) => Promise<unknown>) =>
  watch<Query>(group.START, 'every', function* loadData({ payload }) {
    try {
      yield* put({ type: group.FULFILLED, payload: yield* call(fetchData, payload) });
    } catch (error) {
      yield* put({ type: group.REJECTED, payload: toApiFailure(error) });
    }
  });

export const watchAudioVideoFeature = createQueryWatcher(AUDIO_VIDEO_FEATURE, audioVideoFeatureApi);
export const watchAudioVideoTimeSlot = createQueryWatcher(AUDIO_VIDEO_TIME_SLOT, audioVideoTimeSlotApi);

export const watchAudioVideoAppointment = watch<Appointment>(
  AUDIO_VIDEO_APPOINTMENT.START,
  'every',
  function* getAudioVideoAppointmentDetails({ payload }) {
    try {
      yield* call(audioVideoAppointmentApi, payload);
      yield* put(audioVideoAppointmentSuccess({ status: 'SUCCESS' }));
    } catch (error) {
      logForDeveloper(error);
      yield* put(audioVideoAppointmentFailure({ status: 'FAILED' }));
    }
  },
);
