/**
 * Simulates the AI chat service, which the smart search uses. It turns a shopper's description into search keywords,
 * for women and for men.
 */
import { Hono } from 'hono';

/**
 * Search keywords for each occasion, for women and for men. The patterns recognise the occasion in a description. The
 * last pattern matches every description.
 */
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

/** Returns search keywords for the occasion that the description mentions, such as `{ Women: […], Men: […] }`. */
export const getOccasionKeywords = (description: string) =>
  KEYWORDS_BY_OCCASION.find(([occasion]) => occasion.test(description))?.[1] ?? {};

interface ChatRequest {
  messages?: { content?: string }[];
}

export const chat = new Hono().post('/v1/chat/completions', async (c) => {
  const { messages = [] } = await c.req.json<ChatRequest>();
  const description = messages.at(-1)?.content ?? '';
  const keywordsByGroup = getOccasionKeywords(description);
  const mentionedGroups = Object.entries(keywordsByGroup).filter(([group]) =>
    new RegExp(`\\b${group}\\b`, 'i').test(description),
  );
  const results = mentionedGroups.length ? Object.fromEntries(mentionedGroups) : keywordsByGroup;
  return c.json({ choices: [{ message: { role: 'assistant', content: JSON.stringify({ results }) } }] });
});
