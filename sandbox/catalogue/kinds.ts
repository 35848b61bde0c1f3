/** What goods of one kind share: their sizes, what a product page tells of them, and the colours that suit them. */
import type { Colour } from '../pictures/colours';

interface Kind {
  sizes: readonly string[];
  /** Sentences for the end of a description; each product has one. */
  praise: readonly string[];
  care: string;
}

const LETTERS = ['XS', 'S', 'M', 'L', 'XL', 'XXL'];
const ONE_SIZE = ['One Size'];

export const KINDS = {
  clothes: {
    sizes: LETTERS,
    praise: [
      'Cut for long days: it moves with you and keeps its shape after many washes.',
      'Dress it up with heels or keep it easy with sneakers.',
      'Light enough for May, soft enough to live in.',
    ],
    care: 'Machine wash cold with like colours',
  },
  menswear: {
    sizes: LETTERS,
    praise: [
      'Sharp at ten in the morning and still sharp at ten at night.',
      'A clean cut that goes with everything you own.',
      'Breathes through the afternoon commute.',
    ],
    care: 'Machine wash cold, warm iron',
  },
  trousers: {
    sizes: ['28', '30', '32', '34', '36', '38'],
    praise: [
      'Enough stretch for the metro, enough structure for the meeting.',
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
      'Soft lining, no breaking in.',
      'Grips on wet tiles, looks good on dry ones.',
    ],
    care: 'Wipe with a soft, dry cloth',
  },
  bag: {
    sizes: ONE_SIZE,
    praise: [
      'Room for a tiffin, a charger and the book you keep meaning to finish.',
      'Zips that glide and handles that last.',
      'An inner pocket keeps the keys where you can find them.',
    ],
    care: 'Wipe clean, store in the dust bag',
  },
  trinket: {
    sizes: ONE_SIZE,
    praise: [
      'A small thing that finishes the look.',
      'Comes in a box that is ready to give.',
      'Light to wear, hard to miss.',
    ],
    care: 'Keep dry and away from perfume',
  },
  beauty: {
    sizes: ONE_SIZE,
    praise: [
      'Stays put through humid afternoons.',
      'Gentle on skin, tested by dermatologists.',
      'A little goes a long way.',
    ],
    care: 'Store below 30 °C',
  },
  kidswear: {
    sizes: ['2-3Y', '4-5Y', '6-7Y', '8-9Y', '10-11Y', '12-13Y'],
    praise: [
      'Ready for the playground, the mud and the wash after it.',
      'Soft seams that never scratch.',
      'Room to grow and strong at the knees.',
    ],
    care: 'Machine wash warm, tumble dry low',
  },
  babywear: {
    sizes: ['0-3M', '3-6M', '6-9M', '9-12M', '12-18M', '18-24M'],
    praise: [
      'Opens all the way for quick changes.',
      'As gentle as the skin it covers.',
      'No tags, no scratches, no tears.',
    ],
    care: 'Wash before first use, with a mild detergent',
  },
  kidsShoes: {
    sizes: ['C7', 'C8', 'C9', 'C10', 'C11', 'C12', 'UK 1'],
    praise: ['Bends where little feet bend.', 'On and off in a second, with no laces to fight.'],
    care: 'Wipe with a damp cloth',
  },
  furniture: {
    sizes: ONE_SIZE,
    praise: [
      'Built in Jodhpur by people who have done it for three generations.',
      'Arrives in parts that two people can carry, and goes together in half an hour.',
      'Made to be leaned on, sat in and passed down.',
    ],
    care: 'Dust with a dry cloth; keep out of direct sun',
  },
  bedding: {
    sizes: ['Single', 'Queen', 'King'],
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
      'Woven tight, so colours stay bright by a sunny window.',
      'Soft underhand and easy to wash.',
    ],
    care: 'Gentle machine wash',
  },
  kitchen: {
    sizes: ONE_SIZE,
    praise: [
      'Goes from stove to table without a change of clothes.',
      'Sturdy enough for every day, handsome enough for guests.',
      'Stacks neatly in a small kitchen.',
    ],
    care: 'Safe in the dishwasher',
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
      'One less thing to hide when guests come.',
    ],
    care: 'Rinse and let dry',
  },
  toy: {
    sizes: ONE_SIZE,
    praise: [
      'Keeps small hands busy and big imaginations busier.',
      'Rounded edges and colours that are safe to chew.',
      'No batteries, no screens, no end to the games.',
    ],
    care: 'Wipe clean with a damp cloth',
  },
} satisfies Record<string, Kind>;

/** Which colours a product of the kind may come in. */
export const COLOURWAYS = {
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
  /** The drawing's own. */
  own: ['multicolour'],
} satisfies Record<string, readonly Colour[]>;

/** From the smallest to the largest. */
export const SIZES: readonly string[] = [...new Set(Object.values(KINDS).flatMap(({ sizes }) => sizes))];
