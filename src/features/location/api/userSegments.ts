import { commerceRequest } from '@/app/http';
import type { Shopper } from '@/app/session/shopper';
import { GET_GEOUSERSEGMENT_API_METHOD_NAME } from '@/config/appConstants';
import type { UserSegmentResponse } from '../state/userSegments';

/** A guest is known by their cart, a signed-in shopper by their id. */
export const personalisationGetGeoUserSegmentApi = (_: object, { status, token }: Shopper) => {
  const guest = 'userAnonymous' in status;
  return commerceRequest<UserSegmentResponse>({
    apiName: GET_GEOUSERSEGMENT_API_METHOD_NAME,
    path: ['users', guest ? status.userAnonymous : status.userEmail, 'segments'],
    query: { fields: 'FULL', guid: guest ? status._kvnub : undefined },
    token,
    textAllowed: true,
  });
};
