import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT } from '@/config/build';
import { buildUrl, createApiError, fetchUrl, type QueryParameters, request } from '@/services/http';
import { stringifyCookie } from '@/services/session/cookies';
import type { Appointment } from '../state/appointments';

const buildAppointmentUrl = (resource: string, query?: QueryParameters) =>
  buildUrl(getApiBaseUrl(BUILD_CONCEPT), ['appointment', resource], query);

interface AvailabilityQuery {
  custPincode: string;
  appointmentType?: string;
}
export const fetchAppointmentAvailability = ({ custPincode, appointmentType = 'phone' }: AvailabilityQuery) =>
  request<unknown>(buildAppointmentUrl(custPincode, { appointmentType }), { textAllowed: true });

interface TimeSlotQuery {
  appointmentTypeID: string;
  date: string;
  appointmentType?: string;
}
export const fetchAppointmentTimeSlots = ({
  appointmentTypeID,
  date,
  appointmentType = 'phone',
}: TimeSlotQuery) =>
  request<unknown>(buildAppointmentUrl('time', { appointmentTypeID, date, appointmentType }), {
    textAllowed: true,
  });

/** Books an appointment. Throws unless the status is 200, because only this status confirms the appointment. */
export async function bookAppointment(appointment: Appointment) {
  const { datetime, firstName, phone, lastName, appointmentTypeID, notes, cookies } = appointment;
  const response = await fetchUrl(buildAppointmentUrl('create'), {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', cookie: stringifyCookie(cookies) },
    body: JSON.stringify({ datetime, firstName, phone, lastName, appointmentTypeID, notes }),
  });
  if (response.status !== 200) throw createApiError(undefined, response, '');
}

/** Names under which the web shop uses this code. */
export {
  bookAppointment as audioVideoAppointmentApi,
  fetchAppointmentAvailability as audioVideoFeatureApi,
  fetchAppointmentTimeSlots as audioVideoTimeSlotApi,
};
