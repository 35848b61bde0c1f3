/** Appointments for advice by phone or video. The app has no page for them. The code is shared with the web shop. */
import { call, put } from 'typed-redux-saga';
import { AUDIO_VIDEO_APPOINTMENT, AUDIO_VIDEO_FEATURE, AUDIO_VIDEO_TIME_SLOT } from '@/config/actionTypes';
import type { RequestActionTypes } from '@/config/createActionTypes';
import { logForDeveloper } from '@/platform/log';
import { toApiFailure } from '@/services/http';
import { watch } from '@/services/workers';
import {
  bookAppointment,
  fetchAppointmentAvailability,
  fetchAppointmentTimeSlots,
} from '../api/appointments';
import {
  type Appointment,
  appointmentBookingFailure,
  appointmentBookingSuccess,
} from '../state/appointments';

/** Creates a watcher that fetches data for each START action of the request, and puts the response into the store. */
const createFetchWatcher = <Query>(
  request: RequestActionTypes,
  fetchData: (query: Query) => Promise<unknown>,
) =>
  watch<Query>(request.START, 'every', function* loadData({ payload }) {
    try {
      yield* put({ type: request.FULFILLED, payload: yield* call(fetchData, payload) });
    } catch (error) {
      yield* put({ type: request.REJECTED, payload: toApiFailure(error) });
    }
  });

export const watchAppointmentAvailability = createFetchWatcher(
  AUDIO_VIDEO_FEATURE,
  fetchAppointmentAvailability,
);
export const watchAppointmentTimeSlots = createFetchWatcher(AUDIO_VIDEO_TIME_SLOT, fetchAppointmentTimeSlots);

export const watchAppointmentBooking = watch<Appointment>(
  AUDIO_VIDEO_APPOINTMENT.START,
  'every',
  function* sendBooking({ payload }) {
    try {
      yield* call(bookAppointment, payload);
      yield* put(appointmentBookingSuccess({ status: 'SUCCESS' }));
    } catch (error) {
      logForDeveloper(error);
      yield* put(appointmentBookingFailure({ status: 'FAILED' }));
    }
  },
);

/** Names under which the web shop uses this code. */
export {
  watchAppointmentAvailability as watchAudioVideoFeature,
  watchAppointmentBooking as watchAudioVideoAppointment,
  watchAppointmentTimeSlots as watchAudioVideoTimeSlot,
};
