/** Appointments for advice by phone or video. The app has no page for them. The code is shared with the web shop. */

import { AUDIO_VIDEO_APPOINTMENT, AUDIO_VIDEO_FEATURE, AUDIO_VIDEO_TIME_SLOT } from '@/config/actionTypes';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';

interface AppointmentType {
  /** Whether the advice is given by phone or video. Defaults to "phone". */
  appointmentType?: string;
}

/** Request that checks whether appointments are available for a pincode. */
export const {
  init: audioVideoFeatureInit,
  start: audioVideoFeature,
  success: audioVideoFeatureSuccess,
  failure: audioVideoFeatureFailure,
} = createRequestActions<AppointmentType & { custPincode: string }, unknown>(AUDIO_VIDEO_FEATURE);
export const audioVideoFeatureReducer = createRequestSlice<unknown>(AUDIO_VIDEO_FEATURE);

/** Request for the free time slots on a date. */
export const {
  init: audioVideoTimeSlotInit,
  start: audioVideoTimeSlot,
  success: audioVideoTimeSlotSuccess,
  failure: audioVideoTimeSlotFailure,
} = createRequestActions<AppointmentType & { appointmentTypeID: string; date: string }, unknown>(
  AUDIO_VIDEO_TIME_SLOT,
);
export const audioVideoTimeSlotReducer = createRequestSlice<unknown>(AUDIO_VIDEO_TIME_SLOT);

export interface Appointment {
  datetime: string;
  firstName: string;
  phone: string;
  lastName: string;
  appointmentTypeID: string;
  notes?: string;
  cookies?: Record<string, string>;
}

export const {
  init: audioVideoAppointmentInit,
  start: audioVideoAppointment,
  success: audioVideoAppointmentSuccess,
  failure: audioVideoAppointmentFailure,
} = createRequestActions<Appointment, { status: 'SUCCESS' }, { status: 'FAILED' }>(AUDIO_VIDEO_APPOINTMENT);
export const audioVideoAppointmentReducer = createRequestSlice<object, object, { status: 'FAILED' }>(
  AUDIO_VIDEO_APPOINTMENT,
);
