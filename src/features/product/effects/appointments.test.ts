import { getReceivedRequests, resetAppAndSandbox, simulateFault, startApp } from '../../../../jest/app';
import {
  appointmentAvailabilityRequest,
  appointmentBookingInit,
  appointmentBookingRequest,
} from '../state/appointments';

const appointment = {
  datetime: '2026-12-24T10:00',
  firstName: 'Asha',
  phone: '9000000001',
  lastName: 'Rao',
  appointmentTypeID: '3',
};

beforeEach(resetAppAndSandbox);

test.each([
  ['is booked', 200, { data: { status: 'SUCCESS' }, error: false }],
  ["isn't booked", 201, { data: {}, error: { status: 'FAILED' } }],
])('an appointment %s if the response has the status %i', async (_, status, outcome) => {
  await simulateFault({ match: 'appointment/create', times: 1, status });
  const { store, until } = startApp();
  store.dispatch(appointmentBookingInit());
  store.dispatch(appointmentBookingRequest({ ...appointment, cookies: { JSESSIONID: 's;1' } }));
  await until(({ audioVideoAppointmentReducer }) => audioVideoAppointmentReducer.fetched);
  expect(store.getState().audioVideoAppointmentReducer).toMatchObject(outcome);
  const [request] = await getReceivedRequests('appointment/create');
  expect(JSON.parse(request?.body ?? '')).toEqual(appointment);
  expect(request?.headers.cookie).toBe('JSESSIONID=s%3B1');
});

test("special characters in a pincode don't change the path of the request", async () => {
  await simulateFault({ match: 'appointment/', times: 1, status: 200, body: 'none' });
  const { store, until } = startApp();
  store.dispatch(appointmentAvailabilityRequest({ custPincode: '../create?a=b' }));
  await until(({ audioVideoFeatureReducer }) => audioVideoFeatureReducer.data === 'none');
  const [{ url } = { url: '' }] = await getReceivedRequests('appointment/');
  expect(url).toMatch(/appointment\/\.\.%2Fcreate%3Fa%3Db\?appointmentType=phone$/);
});
