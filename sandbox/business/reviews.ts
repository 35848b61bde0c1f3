/** Product reviews. Some exist from the start, and testers write others while the sandbox runs. */
import { getColourVariants } from '../catalogue';
import type { Product } from '../catalogue/products';
import { getUniqueTimestamp, type Review, sandboxData } from '../sandboxData';

const DAY_MS = 86_400_000;

/** Titles and texts of the initial reviews, by number of stars. */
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

/**
 * Returns how often a bad review appears: 9 means that every ninth review is bad. Products with a better rating have
 * fewer bad reviews.
 */
function getBadReviewInterval(averageRating: number) {
  if (averageRating > 4.5) return 9;
  return averageRating > 4 ? 6 : 4;
}

/** Chooses the stars of an initial review: 1 to 3 for a bad review, and 4 or 5 for all others. */
function chooseStars(reviewIndex: number, averageRating: number) {
  const badReviewInterval = getBadReviewInterval(averageRating);
  const isBadReview = reviewIndex % badReviewInterval === badReviewInterval - 1;
  if (isBadReview) return 1 + (reviewIndex % 3);
  return reviewIndex % 3 === 1 ? 4 : 5;
}

interface ReviewWithVotes extends Review {
  /** Number of shoppers who found the review useful. */
  useful: number;
  notUseful: number;
}

/** Creates the initial reviews of a product. All its colours share the reviews of the first colour. */
function createInitialReviews(product: Product): ReviewWithVotes[] {
  const [firstColour = product] = getColourVariants(product);
  const { style, rating, reviewCount } = firstColour;
  // Makes the texts, authors and votes differ from product to product.
  const seed = Number(style);
  const today = Math.floor(Date.now() / DAY_MS) * DAY_MS;
  return Array.from({ length: reviewCount }, (_, index) => {
    const stars = chooseStars(index, rating);
    const texts = REVIEW_TEXTS[stars] ?? [];
    const [title = '', text = ''] = texts[(seed + index) % texts.length] ?? [];
    return {
      id: `${style}-${index}`,
      style,
      stars,
      title,
      text,
      author: AUTHORS[(seed + index * 5) % AUTHORS.length] ?? '',
      date: new Date(today - (2 + index * 6) * DAY_MS),
      useful: (seed + index * 7) % 12,
      notUseful: (seed + index) % 3,
    };
  });
}

/** Returns all reviews of a product with their votes, newest first. */
export function getReviews(product: Product): ReviewWithVotes[] {
  const writtenReviews = sandboxData.reviews
    .filter(({ style }) => style === product.style)
    .map((review) => ({ ...review, useful: 0, notUseful: 0 }));
  return [...writtenReviews, ...createInitialReviews(product)].map((review) => {
    const votes = [...(sandboxData.votes.get(review.id)?.values() ?? [])];
    const usefulVotes = votes.filter(Boolean).length;
    return {
      ...review,
      useful: review.useful + usefulVotes,
      notUseful: review.notUseful + votes.length - usefulVotes,
    };
  });
}

/** Returns the number of reviews and the average rating. Both are 0 if there are no reviews. */
export function getRating(product: Product) {
  const reviews = getReviews(product);
  if (!reviews.length) return { count: 0, average: 0 };
  const totalStars = reviews.reduce((total, { stars }) => total + stars, 0);
  return { count: reviews.length, average: Math.round((totalStars / reviews.length) * 10) / 10 };
}

export function addReview(review: Pick<Review, 'style' | 'stars' | 'author' | 'title' | 'text'>) {
  const stars = Math.min(5, Math.max(1, Math.round(review.stars) || 1));
  const timestamp = getUniqueTimestamp();
  sandboxData.reviews.unshift({
    ...review,
    stars,
    id: `${review.style}-${timestamp}`,
    date: new Date(timestamp),
  });
}

/** Sets a shopper's vote on a review. It replaces their earlier vote. */
export function setReviewVote(id: string, voter: string, isUseful: boolean) {
  const votes = sandboxData.votes.get(id) ?? new Map<string, boolean>();
  sandboxData.votes.set(id, votes.set(voter, isUseful));
}
