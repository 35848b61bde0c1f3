/** The marketing service's inbox: what the shop has been telling its shoppers lately, newest first. */
import { Hono } from 'hono';
import type { InboxMessage } from '@/platform/moengage';
import { type Campaign, campaigns } from './catalogue/campaigns';
import { withFaults } from './faults';
import { bannerPicture } from './services/pictures';
import { isConcept, type Shop, shops } from './shops';

const HOUR = 3_600_000;

interface Sent extends Pick<Campaign, 'title' | 'line' | 'path'> {
  hoursAgo: number;
  picture?: Campaign;
  /** Opened from the phone's own notification. */
  isClicked?: boolean;
}

function sentBy({ concept, name }: Shop): readonly Sent[] {
  const { today, heroes, offers, strip } = campaigns[concept];
  const [hero] = heroes;
  return [
    { ...today, hoursAgo: 2 },
    { ...hero, hoursAgo: 26, picture: hero },
    { title: `This week at ${name}`, line: strip.text, path: strip.path, hoursAgo: 75 },
    ...offers.map((offer, at) => ({ ...offer, hoursAgo: 120 + at * 60, picture: offer, isClicked: at === 0 })),
  ];
}

function messageOf(sent: Sent, { concept, host }: Shop): InboxMessage {
  const { title, line, path, hoursAgo, picture, isClicked = false } = sent;
  return {
    campaignId: `${concept}-${hoursAgo}`,
    isClicked,
    text: { title, message: line },
    receivedTime: new Date(Date.now() - hoursAgo * HOUR).toISOString(),
    media: picture && {
      url: bannerPicture({ concept, width: 360, height: 288, ground: picture.ground, items: picture.items }),
    },
    action: [{ actionType: 'navigation', value: `https://${host}/in/en${path}` }],
  };
}

export const inbox = new Hono().get('/inbox/:concept', (c) => {
  const { concept } = c.req.param();
  if (!isConcept(concept)) return c.notFound();
  const shop = shops[concept];
  return withFaults(c.req.url, async () =>
    c.json({ messages: sentBy(shop).map((sent) => messageOf(sent, shop)) }),
  );
});
