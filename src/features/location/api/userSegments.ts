import { GET_GEOUSERSEGMENT_API_METHOD_NAME } from '@/config/appConstants';
import { JSON_HEADERS, sendBackendRequest } from '@/services/http';
import type { GuestStatus, SignedInStatus } from '@/services/session/userStatus';
import type { UserSegmentResponse } from '../state/userSegments';

interface RequestContext {
  /** Identifies a guest by their cart, and a signed-in shopper by their email address. */
  status: Pick<GuestStatus, 'userAnonymous' | '_kvnub'> | Pick<SignedInStatus, 'userEmail'>;
  token: string;
}

export const fetchUserSegmentsApi = (_: object, { status, token }: RequestContext) => {
  const isGuest = 'userAnonymous' in status;
  const guestCartId = isGuest ? status._kvnub : undefined;
  return sendBackendRequest<UserSegmentResponse>({
    apiName: GET_GEOUSERSEGMENT_API_METHOD_NAME,
    path: ['users', isGuest ? status.userAnonymous : status.userEmail, 'segments'],
    query: { fields: 'FULL', guid: guestCartId },
    headers: JSON_HEADERS,
    token,
    textAllowed: true,
  });
};

/** Names under which the web shop uses this code. */
export { fetchUserSegmentsApi as personalisationGetGeoUserSegmentApi };
