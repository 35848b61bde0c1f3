/** The shopper's inbox at the marketing service: the latest messages of each shop, newest first. */
import { Hono } from 'hono';
import type { InboxMessage } from '@/platform/moengage';
import { type Campaign, campaigns } from './catalogue/campaigns';
import { withFaults } from './faults';
import { getBannerUrl } from './services/images';
import { isConcept, type Shop, shops } from './shops';

const HOUR_MS = 3_600_000;

function createInboxMessages({ concept, name, host }: Shop): readonly InboxMessage[] {
  const { today, heroes, offers, strip } = campaigns[concept];
  const thisWeek: Campaign = {
    title: `This week at ${name}`,
    subtitle: strip.text,
    path: strip.path,
    background: 'pale',
    items: [],
  };
  const sentCampaigns = [today, heroes[0], thisWeek, ...offers];
  return sentCampaigns.map(({ title, subtitle, path, background, items }, index) => ({
    campaignId: `${concept}-${index}`,
    // The shopper has already opened the oldest message, from the phone's notification.
    isClicked: index === sentCampaigns.length - 1,
    text: { title, message: subtitle },
    // The newest message came two hours ago, and each of the others thirty hours before the next.
    receivedTime: new Date(Date.now() - (2 + index * 30) * HOUR_MS).toISOString(),
    media: { url: items.length ? getBannerUrl({ concept, width: 360, height: 288, background, items }) : '' },
    action: [{ actionType: 'navigation', value: `https://${host}/in/en${path}` }],
  }));
}

export const inboxRoutes = new Hono().get('/inbox/:concept', (c) => {
  const { concept } = c.req.param();
  if (!isConcept(concept)) return c.notFound();
  return withFaults(c.req.url, async () => c.json({ messages: createInboxMessages(shops[concept]) }));
});
