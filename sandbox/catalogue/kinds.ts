/** Kinds of products, each with the sizes, care instructions and sentences that all its products share. */
import type { Colour } from '../images/colours';

interface ProductKind {
  sizes: readonly string[];
  /** Sentences for product descriptions. Each product gets one at random, so all must fit every product of the kind. */
  praise: readonly string[];
  care: string;
}

const LETTER_SIZES = ['XS', 'S', 'M', 'L', 'XL', 'XXL'];
const ONE_SIZE = ['One Size'];
const BED_SIZES = ['Single', 'Queen', 'King'];

const FURNITURE = {
  praise: [
    'Built in Jodhpur by people who have done it for three generations.',
    'Arrives in parts that two people can carry, and goes together in half an hour.',
    'Made to be used every day and passed down.',
  ],
  care: 'Dust with a dry cloth; keep out of direct sun',
};

export const PRODUCT_KINDS = {
  clothes: {
    sizes: LETTER_SIZES,
    praise: [
      'Cut for long days: it moves with you and keeps its shape after many washes.',
      'As good on a lazy Sunday as on a long weekday.',
      'Soft enough to live in, smart enough to go out in.',
    ],
    care: 'Machine wash cold with like colours',
  },
  menswear: {
    sizes: LETTER_SIZES,
    praise: [
      'Sharp at ten in the morning and still sharp at ten at night.',
      'A clean cut that goes with everything you own.',
      'Comfortable through the longest commute.',
    ],
    care: 'Machine wash cold, warm iron',
  },
  outerwear: {
    sizes: LETTER_SIZES,
    praise: [
      'Makes whatever is under it look planned.',
      'Falls straight from the shoulders and keeps its shape.',
      'Made for the evenings when a shawl is not enough.',
    ],
    care: 'Dry clean',
  },
  /** Includes swimwear. Shoppers can't return these products. */
  underwear: {
    sizes: LETTER_SIZES,
    praise: [
      'Stays where it should, all day long.',
      'Flat seams that nobody sees or feels.',
      'Dries fast and keeps its shape.',
    ],
    care: 'Machine wash cold, dry in shade',
  },
  trousers: {
    sizes: ['28', '30', '32', '34', '36', '38'],
    praise: [
      'Easy enough for the metro, smart enough for the meeting.',
      'Sits right at the waist and stays there.',
    ],
    care: 'Wash inside out, dry in shade',
  },
  draped: {
    sizes: ONE_SIZE,
    praise: [
      'Falls beautifully and packs down small.',
      'Woven by hand, so no two are quite the same.',
      'Made for weddings, wonderful on a Tuesday.',
    ],
    care: 'Dry clean for the first wash',
  },
  shoes: {
    sizes: ['UK 4', 'UK 5', 'UK 6', 'UK 7', 'UK 8', 'UK 9', 'UK 10'],
    praise: [
      'A cushioned sole carries you from the first errand to the last dance.',
      'Soft from the first step, no breaking in.',
      'Grips on wet tiles, looks good on dry ones.',
    ],
    care: 'Wipe with a soft, dry cloth',
  },
  socks: {
    sizes: ONE_SIZE,
    praise: [
      'Stays up from the first step to the last.',
      'Soft at the toes, snug at the ankle.',
      'Thick where shoes rub, thin where they don’t.',
    ],
    care: 'Machine wash cold, dry in shade',
  },
  bag: {
    sizes: ONE_SIZE,
    praise: [
      'Holds more than you would think.',
      'Opens with one hand, and stays closed when it should.',
      'An inner pocket keeps the keys where you can find them.',
    ],
    care: 'Wipe clean, store in the dust bag',
  },
  trinket: {
    sizes: ONE_SIZE,
    praise: [
      'A small thing that finishes the look.',
      'Comes in a box that is ready to give.',
      'Hard to miss, harder to part with.',
    ],
    care: 'Store in a dry place, away from perfume',
  },
  beauty: {
    sizes: ONE_SIZE,
    praise: [
      'Made for every morning, humid ones too.',
      'Gentle on skin, tested by dermatologists.',
      'A small luxury that lasts for months.',
    ],
    care: 'Store in a cool, dry place',
  },
  kidswear: {
    sizes: ['2-3Y', '4-5Y', '6-7Y', '8-9Y', '10-11Y', '12-13Y'],
    praise: [
      'Ready for the party, the playground and the wash after it.',
      'Soft seams that never scratch.',
      'Room to grow, and strong where it has to be.',
    ],
    care: 'Machine wash cold, dry in shade',
  },
  babywear: {
    sizes: ['0-3M', '3-6M', '6-9M', '9-12M', '12-18M', '18-24M'],
    praise: [
      'Made for quick changes.',
      'As gentle as the skin it covers.',
      'No tags, no scratches, no tears.',
    ],
    care: 'Wash before first use, with a mild detergent',
  },
  kidsShoes: {
    sizes: ['C7', 'C8', 'C9', 'C10', 'C11', 'C12', 'UK 1'],
    praise: ['Bends where little feet bend.', 'On in a second, and stays on until bedtime.'],
    care: 'Wipe with a damp cloth',
  },
  furniture: { sizes: ONE_SIZE, ...FURNITURE },
  beds: { sizes: BED_SIZES, ...FURNITURE },
  bedding: {
    sizes: BED_SIZES,
    praise: [
      'Cool in June, cosy in January.',
      'Gets softer with every wash.',
      'Turns a bed into the best seat in the house.',
    ],
    care: 'Machine wash at 30 °C, line dry',
  },
  textile: {
    sizes: ONE_SIZE,
    praise: [
      'A quick way to make a room feel finished.',
      'Keeps its colours, wash after wash.',
      'Soft underhand and easy to wash.',
    ],
    care: 'Wash gently, dry in shade',
  },
  kitchen: {
    sizes: ONE_SIZE,
    praise: [
      'As good on a Monday as on a feast day.',
      'Sturdy enough for every day, handsome enough for guests.',
      'Finds its place in the smallest kitchen.',
    ],
    care: 'Wash by hand',
  },
  decor: {
    sizes: ONE_SIZE,
    praise: [
      'Lovely on its own, better in a pair.',
      'Finished by hand, so each has its own character.',
      'The piece that guests ask about.',
    ],
    care: 'Dust with a soft brush',
  },
  utility: {
    sizes: ONE_SIZE,
    praise: [
      'Does its job quietly and looks good doing it.',
      'Strong, light and easy to clean.',
      'So handy that one is never enough.',
    ],
    care: 'Rinse and let dry',
  },
  stationery: {
    sizes: ONE_SIZE,
    praise: [
      'Makes a Monday morning look better.',
      'At home on the busiest desk.',
      'Used every day, and made for it.',
    ],
    care: 'Keep dry',
  },
  toy: {
    sizes: ONE_SIZE,
    praise: [
      'Keeps small hands busy and big imaginations busier.',
      'As strong in the hundredth game as in the first.',
      'No batteries, no screens, no end to the games.',
    ],
    care: 'Wipe clean with a damp cloth',
  },
} satisfies Record<string, ProductKind>;

/** Groups of colours that suit each other. Each sub-category names the group for its products. */
export const COLOUR_GROUPS = {
  bright: ['red', 'mustard', 'teal', 'coral', 'blue', 'purple', 'green'],
  earthy: ['rust', 'red', 'maroon', 'mustard', 'olive', 'teal', 'beige', 'navy'],
  soft: ['dusty pink', 'sage green', 'lavender', 'light blue', 'peach', 'off white', 'mint'],
  everyday: ['black', 'white', 'navy', 'grey', 'olive', 'beige', 'charcoal'],
  denim: ['blue', 'navy', 'light blue', 'black', 'grey'],
  leather: ['tan brown', 'brown', 'black', 'maroon', 'beige'],
  metal: ['gold', 'silver', 'copper'],
  lips: ['red', 'coral', 'maroon', 'dusty pink', 'peach'],
  wood: ['walnut', 'tan brown', 'brown', 'beige'],
  home: ['teal', 'mustard', 'rust', 'sage green', 'grey', 'navy', 'beige'],
  kids: ['yellow', 'coral', 'light blue', 'mint', 'pink', 'orange', 'lavender'],
  /** For products whose drawing keeps its original colours. */
  own: ['multicolour'],
} satisfies Record<string, readonly Colour[]>;

/** Sizes of all kinds of products. The sizes of one kind are in order, from the smallest to the largest. */
export const ALL_SIZES: readonly string[] = [
  ...new Set(Object.values(PRODUCT_KINDS).flatMap(({ sizes }) => sizes)),
];
