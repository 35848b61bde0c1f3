/** What shoppers think of a product: some opinions stand from the start, others are written while the sandbox runs. */
import { coloursOf } from '../catalogue';
import type { Product } from '../catalogue/products';
import { moment, type Review, world } from '../world';

const DAY_MS = 86_400_000;

/** By their number of stars. */
const REVIEW_TEXTS: Readonly<Record<number, readonly (readonly [title: string, text: string])[]>> = {
  5: [
    ['Love it', 'Even better than in the pictures. I have already told my sister to get one.'],
    ['Worth every rupee', 'The quality surprised me. Came a day early and well packed.'],
    ['My new favourite', 'I reach for it again and again. Thinking of a second one.'],
    ['Perfect gift', 'Bought it as a present, and was asked at once where it came from.'],
    ['Exactly as described', 'Colour, finish, everything matches. No complaints at all.'],
    ['Great', 'Five stars, easily.'],
  ],
  4: [
    ['Very good', 'Lovely quality. The colour is a touch darker than on my screen.'],
    ['Happy with it', 'Does what it should and looks nice. Delivery took a day longer than promised.'],
    ['Good buy', 'Got it in the sale. At full price I would have thought twice, but it is well made.'],
    ['Nearly perfect', 'The box was dented, otherwise there is nothing to fault.'],
  ],
  3: [
    ['It’s okay', 'Neither great nor bad. Fine for the price.'],
    ['Expected more', 'Looks good but feels lighter than I thought it would.'],
  ],
  2: [['Not for me', 'The colour was quite different from the picture. My sister likes it, at least.']],
  1: [['Disappointed', 'Arrived with a mark on it. The replacement took ten days.']],
};

const AUTHORS = [
  'Ananya R',
  'Rohit Verma',
  'Fatima S',
  'Joseph Mathew',
  'Priya N',
  'Harpreet Kaur',
  'Arjun',
  'Sneha Kulkarni',
  'Imran K',
  'Lakshmi Iyer',
  'Tenzin',
  'Ritika Bose',
  'Vikram J',
];

/** Most are content, the more so the better the product. */
const chooseStars = (at: number, rating: number) => {
  const grumpy = rating > 4.5 ? 9 : rating > 4 ? 6 : 4;
  if (at % grumpy === grumpy - 1) return 1 + (at % 3);
  return at % 3 === 1 ? 4 : 5;
};

interface ReviewWithVotes extends Review {
  useful: number;
  notUseful: number;
}

/** All colours share those of the first. */
function createInitialReviews(product: Product): ReviewWithVotes[] {
  const [{ style, rating, reviews } = product] = coloursOf(product);
  const seed = Number(style);
  const today = Math.floor(Date.now() / DAY_MS) * DAY_MS;
  return Array.from({ length: reviews }, (_, at) => {
    const stars = chooseStars(at, rating);
    const opinions = REVIEW_TEXTS[stars] ?? [];
    const [title = '', text = ''] = opinions[(seed + at) % opinions.length] ?? [];
    return {
      id: `${style}-${at}`,
      style,
      stars,
      title,
      text,
      author: AUTHORS[(seed + at * 5) % AUTHORS.length] ?? '',
      date: new Date(today - (2 + at * 6) * DAY_MS),
      useful: (seed + at * 7) % 12,
      notUseful: (seed + at) % 3,
    };
  });
}

/** Newest first. */
export function reviewsOf(product: Product): ReviewWithVotes[] {
  const written = world.reviews
    .filter(({ style }) => style === product.style)
    .map((review) => ({ ...review, useful: 0, notUseful: 0 }));
  return [...written, ...createInitialReviews(product)].map((review) => {
    const votes = [...(world.votes.get(review.id)?.values() ?? [])];
    const useful = votes.filter(Boolean).length;
    return {
      ...review,
      useful: review.useful + useful,
      notUseful: review.notUseful + votes.length - useful,
    };
  });
}

export function ratingOf(product: Product) {
  const reviews = reviewsOf(product);
  const sum = reviews.reduce((total, { stars }) => total + stars, 0);
  return { count: reviews.length, average: reviews.length && Math.round((sum / reviews.length) * 10) / 10 };
}

export function writeReview(review: Pick<Review, 'style' | 'stars' | 'author' | 'title' | 'text'>) {
  const stars = Math.min(5, Math.max(1, Math.round(review.stars) || 1));
  const at = moment();
  world.reviews.unshift({ ...review, stars, id: `${review.style}-${at}`, date: new Date(at) });
}

/** Everybody has one vote for each review, and may change it. */
export function vote(id: string, voter: string, isUseful: boolean) {
  const votes = world.votes.get(id) ?? new Map<string, boolean>();
  world.votes.set(id, votes.set(voter, isUseful));
}
