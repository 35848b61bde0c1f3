/** Appointments for advice by phone or video. The app has no page for them. The code is shared with the web shop. */

import { AUDIO_VIDEO_APPOINTMENT, AUDIO_VIDEO_FEATURE, AUDIO_VIDEO_TIME_SLOT } from '@/config/actionTypes';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';

interface AppointmentType {
  /** Whether the advice is given by phone or video. Defaults to "phone". */
  appointmentType?: string;
}

/** Request that checks whether appointments are available for a pincode. */
export const {
  init: appointmentAvailabilityInit,
  start: appointmentAvailabilityRequest,
  success: appointmentAvailabilitySuccess,
  failure: appointmentAvailabilityFailure,
} = createRequestActions<AppointmentType & { custPincode: string }, unknown>(AUDIO_VIDEO_FEATURE);
export const audioVideoFeatureReducer = createRequestSlice<unknown>(AUDIO_VIDEO_FEATURE);

/** Request for the free time slots on a date. */
export const {
  init: appointmentTimeSlotsInit,
  start: appointmentTimeSlotsRequest,
  success: appointmentTimeSlotsSuccess,
  failure: appointmentTimeSlotsFailure,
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
  init: appointmentBookingInit,
  start: appointmentBookingRequest,
  success: appointmentBookingSuccess,
  failure: appointmentBookingFailure,
} = createRequestActions<Appointment, { status: 'SUCCESS' }, { status: 'FAILED' }>(AUDIO_VIDEO_APPOINTMENT);
export const audioVideoAppointmentReducer = createRequestSlice<object, object, { status: 'FAILED' }>(
  AUDIO_VIDEO_APPOINTMENT,
);

/** Names under which the web shop uses this code. */
export {
  appointmentAvailabilityFailure as audioVideoFeatureFailure,
  appointmentAvailabilityInit as audioVideoFeatureInit,
  appointmentAvailabilityRequest as audioVideoFeature,
  appointmentAvailabilitySuccess as audioVideoFeatureSuccess,
  appointmentBookingFailure as audioVideoAppointmentFailure,
  appointmentBookingInit as audioVideoAppointmentInit,
  appointmentBookingRequest as audioVideoAppointment,
  appointmentBookingSuccess as audioVideoAppointmentSuccess,
  appointmentTimeSlotsFailure as audioVideoTimeSlotFailure,
  appointmentTimeSlotsInit as audioVideoTimeSlotInit,
  appointmentTimeSlotsRequest as audioVideoTimeSlot,
  appointmentTimeSlotsSuccess as audioVideoTimeSlotSuccess,
};
