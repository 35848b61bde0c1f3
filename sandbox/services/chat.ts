/** The chat service as the smart search asks it: a description comes in, keywords for each group of people go out. */
import { Hono } from 'hono';

const KEYWORDS_BY_OCCASION: readonly (readonly [RegExp, Readonly<Record<string, readonly string[]>>])[] = [
  [
    /wedding|festiv|diwali|puja/i,
    {
      Women: ['silk saree', 'festive kurta', 'dupatta', 'earrings'],
      Men: ['festive kurta', 'nehru jacket', 'mojari'],
    },
  ],
  [
    /office|work|interview/i,
    { Women: ['office shirt', 'pencil skirt', 'tote'], Men: ['office shirt', 'chinos', 'belt'] },
  ],
  [/./, { Women: ['cotton kurta', 'denim jacket', 'sneakers'], Men: ['casual shirt', 'jeans', 'sneakers'] }],
];

export const findKeywords = (wish: string) =>
  KEYWORDS_BY_OCCASION.find(([occasion]) => occasion.test(wish))?.[1] ?? {};

interface ChatRequest {
  messages?: { content?: string }[];
}

export const chat = new Hono().post('/v1/chat/completions', async (c) => {
  const { messages = [] } = await c.req.json<ChatRequest>();
  const wish = messages.at(-1)?.content ?? '';
  const groups = findKeywords(wish);
  const named = Object.entries(groups).filter(([group]) => new RegExp(`\\b${group}\\b`, 'i').test(wish));
  const results = named.length ? Object.fromEntries(named) : groups;
  return c.json({ choices: [{ message: { role: 'assistant', content: JSON.stringify({ results }) } }] });
});
