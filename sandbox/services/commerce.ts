/** The commerce services of a shop: `{mid}/[cache/]{version}/{concept}in/en/{resource}`, and its token service. */
import { type Context, Hono } from 'hono';
import { settings } from '../../settings/sandbox';
import { world } from '../world';

const refusal = (c: Context, status: 400 | 401 | 404, type: string, message: string) =>
  c.json({ errors: [{ type, message }] }, status);

function issueToken(shopper: string) {
  const token = `sandbox-${++world.issued}`;
  world.tokens.set(token, shopper);
  return token;
}

const resources = new Hono()
  .use(async (c, next) => {
    if (!world.tokens.has(c.req.header('access_token') ?? '')) {
      return refusal(c, 401, 'InvalidTokenError', 'Invalid access token');
    }
    await next();
  })
  .get('/users/:user/segments', (c) => c.json({ segmentData: ['ALL'], promotionPriority: '1' }))
  .post('/users/:user/landingPage', (c) => c.json({ isLoyal: true, firstName: 'Asha' }));

export const commerce = new Hono()
  .post('/kelvarashopscommercews/in/oauth/token', async (c) => {
    const form = new URLSearchParams(await c.req.text());
    const { clientCredentials } = settings;
    const secrets = { mobile_iphone: clientCredentials.IPHONE, mobile_android: clientCredentials.ANDROID };
    const client = secrets[form.get('client_id') as keyof typeof secrets];
    if (!client || form.get('client_secret') !== client.clientSecret) {
      return refusal(c, 401, 'InvalidClientError', 'Unknown client');
    }
    if (form.get('grant_type') === 'client_credentials') {
      return c.json({
        access_token: issueToken(''),
        token_type: 'bearer',
        expires_in: 43199,
        scope: 'basic',
      });
    }
    return refusal(c, 401, 'InvalidGrantError', 'Unknown refresh token');
  })
  .route('/kelvarashopscommercews/:version{v[23]}/:site/:lang', resources)
  .route('/kelvarashopscommercews/cache/:version{v[23]}/:site/:lang', resources)
  .get('/in/en/*', (c) =>
    c.html(
      `<!doctype html><meta name="viewport" content="width=device-width"><body style="font:16px sans-serif"><h1>${c.req.path}</h1><a href="/${new URL(c.req.url).host}/in/en/next">next</a>`,
    ),
  );
