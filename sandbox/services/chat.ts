/** The chat service as the smart search asks it: a description comes in, keywords for each group of people go out. */
import { Hono } from 'hono';

const IDEAS: readonly (readonly [RegExp, Readonly<Record<string, readonly string[]>>])[] = [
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

export const ideasFor = (wish: string) => IDEAS.find(([occasion]) => occasion.test(wish))?.[1] ?? {};

interface Question {
  messages?: { content?: string }[];
}

export const chat = new Hono().post('/v1/chat/completions', async (c) => {
  const { messages = [] } = await c.req.json<Question>();
  const wish = messages.at(-1)?.content ?? '';
  const groups = ideasFor(wish);
  const named = Object.entries(groups).filter(([group]) => new RegExp(`\\b${group}\\b`, 'i').test(wish));
  const results = named.length ? Object.fromEntries(named) : groups;
  return c.json({ choices: [{ message: { role: 'assistant', content: JSON.stringify({ results }) } }] });
});
