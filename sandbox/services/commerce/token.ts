/** Issues access tokens: guest tokens to everyone, and new tokens to shoppers with a refresh token. */
import { Hono } from 'hono';
import type { TokenServiceResponse } from '@/services/session/tokenSlice';
import { settings } from '../../../settings/sandbox';
import { findTokenHolder, issueTokens } from '../../tokens';
import { sendError } from './http';

const { IPHONE, ANDROID } = settings.clientCredentials;
const CLIENT_SECRETS = new Map([
  ['mobile_iphone', IPHONE.clientSecret],
  ['mobile_android', ANDROID.clientSecret],
]);

export const token = new Hono().post('/', async (c) => {
  const form = new URLSearchParams(await c.req.text());
  const secret = CLIENT_SECRETS.get(form.get('client_id') ?? '');
  if (!secret || form.get('client_secret') !== secret) {
    return sendError(c, 401, 'InvalidClientError', 'Unknown client');
  }
  if (form.get('grant_type') === 'client_credentials') return c.json<TokenServiceResponse>(issueTokens());
  const refreshToken = form.get('refresh_token') ?? '';
  const shopper = findTokenHolder(refreshToken, 'refresh');
  if (!shopper || shopper === 'guest') return sendError(c, 401, 'InvalidGrantError', 'Invalid refresh token');
  return c.json<TokenServiceResponse>({ ...issueTokens(shopper), refresh_token: refreshToken });
});
