import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT } from '@/config/build';
import { buildUrl, createApiError, fetchFromHost, type Query, request } from '@/services/http';
import { stringifyCookie } from '@/services/session/cookies';
import type { Appointment } from '../state/appointments';

const address = (resource: string, query?: Query) =>
  buildUrl(getApiBaseUrl(BUILD_CONCEPT), ['appointment', resource], query);

interface Feature {
  custPincode: string;
  appointmentType?: string;
}
export const audioVideoFeatureApi = ({ custPincode, appointmentType = 'phone' }: Feature) =>
  request<unknown>(address(custPincode, { appointmentType }), { textAllowed: true });

interface TimeSlots {
  appointmentTypeID: string;
  date: string;
  appointmentType?: string;
}
export const audioVideoTimeSlotApi = ({ appointmentTypeID, date, appointmentType = 'phone' }: TimeSlots) =>
  request<unknown>(address('time', { appointmentTypeID, date, appointmentType }), { textAllowed: true });

/** Any status but 200 means that there is no appointment, even a good one. */
export async function audioVideoAppointmentApi(appointment: Appointment) {
  const { datetime, firstName, phone, lastName, appointmentTypeID, notes, cookies } = appointment;
  const answer = await fetchFromHost(address('create'), {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', cookie: stringifyCookie(cookies) },
    body: JSON.stringify({ datetime, firstName, phone, lastName, appointmentTypeID, notes }),
  });
  if (answer.status !== 200) throw createApiError(undefined, answer, '');
}
