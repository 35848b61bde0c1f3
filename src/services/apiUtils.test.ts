/*
 * Checks that error bodies of different shapes, unreadable responses and lost connections reach
 * callers in a predictable form. Most tests call the functions directly with made-up values; only
 * the one for a lost connection needs the sandbox and a simulated fault.
 */
import { resetAppAndSandbox, simulateFault } from '../../jest/app';
import {
  fetchOrReturnError,
  getApiPrefixUrl,
  getBackendPath,
  parseJsonResponse,
  toReportedError,
  toSingleErrorBody,
} from './apiUtils';
import { ApiError } from './http';

/**
 * The second error must never show up in a converted body. `reason` is dropped there too, but
 * stays in the body of a report.
 */
const twoErrors = [
  { type: 'CartError', message: 'Cart not found.', reason: 'notFound' },
  { type: 'Other', message: '' },
];

// A primitive, a list or a record without a list of errors becomes the `message` itself. An empty
// list has no first error, so type and message are both empty.
test.each([
  ['a text', 'x', 'PRIMITIVE_TYPE_RESONSE', 'x'],
  ['nothing', null, 'PRIMITIVE_TYPE_RESONSE', null],
  ['a list', [1, 2], 'ARRAY_TYPE_RESONSE', [1, 2]],
  ['a function', () => 1, 'UNKNOWN_RESPONSE_TYPE', ''],
  ['a record whose errors are a text', { errors: 'none' }, 'NON_ERRORS_ENTRY_OBJECT', { errors: 'none' }],
  ['a record with an empty list of errors', { errors: [] }, '', ''],
  ['a record with two errors', { errors: twoErrors }, 'CartError', 'Cart not found.'],
  ['a record with an error without a message', { errors: [{ type: 'CartError' }] }, 'CartError', ''],
])('%s as an error body is converted to a body with exactly one error', (_, body, type, message) => {
  // Lists and records are copied on the way, so `toEqual` compares contents, not identity.
  expect(toSingleErrorBody(body)).toEqual({ errors: [{ type, message }] });
});

// Only the JSON decides between resolving and throwing, not the status: the 500 resolves, while
// the 200 with a web page rejects.
test('an error response with JSON is parsed, and a response without JSON throws', async () => {
  await expect(parseJsonResponse(new Response('{"errors":[]}', { status: 500 }))).resolves.toMatchObject({
    ok: false,
    status: 500,
    error: null,
    result: { errors: [] },
  });
  // The thrown value is a plain record without a stack, so its fields are compared. `error` holds
  // the parser's message.
  await expect(parseJsonResponse(new Response('<html>'))).rejects.toMatchObject({
    ok: true,
    status: 200,
    error: expect.stringContaining('JSON'),
    result: null,
  });
});

test('fetchOrReturnError returns the error if no response arrives', async () => {
  await resetAppAndSandbox();
  // The fault must be set after the reset and before the request.
  await simulateFault({ match: 'auralis.example/lost', drop: 'before' });
  // The promise resolves with the error, so callers must check what they got before using it as a
  // response.
  expect(await fetchOrReturnError('https://www.auralis.example/lost')).toEqual(
    new TypeError('Network request failed'),
  );
});

// `as const` keeps 3 a literal, because `version` only accepts 3 or 4.
test.each([
  [undefined, 'v2'],
  [3, 'v3'],
] as const)('for version %s of the backend, the URL prefix contains %s', (version, part) => {
  expect(getApiPrefixUrl('torvo', version)).toBe(
    `https://www.torvo.example/${getBackendPath('in')}/${part}/torvoin/en`,
  );
});

test('an error is split into fields for reports', () => {
  const record = {
    apiName: 'cartApi',
    status: 400,
    ok: false,
    statusText: 'Bad',
    body: { errors: twoErrors },
  } as const;
  // `apiErrorType` comes from the first of the two errors; the other fields are only renamed.
  const errorData = {
    apiMethodName: 'cartApi',
    apiStatus: 400,
    apiOk: false,
    apiStatusText: 'Bad',
    apiBodyContent: { errors: twoErrors },
    apiErrorType: 'CartError',
  };
  expect(toReportedError(record)).toEqual({ errorData, parsedErrorMessage: record });
  // An `ApiError` is first converted back to its record, so both kinds of input give the same
  // report.
  expect(toReportedError(new ApiError(record))).toEqual({ errorData, parsedErrorMessage: record });
});
