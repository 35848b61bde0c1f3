/** What each shop makes a fuss about this week: the banners of its home pages, with where they lead. */
import type { PerConcept } from '@/config/settings';
import type { Banner } from '../pictures/scenes';

export interface Campaign extends Pick<Banner, 'ground' | 'items'> {
  title: string;
  line: string;
  /** Behind `/in/en`. */
  path: string;
}

interface Week {
  /** The big ones at the top. */
  heroes: readonly Campaign[];
  offers: readonly Campaign[];
  /** Prices in rupees that its shoppers like to stay under. */
  budgets: readonly number[];
}

export const campaigns: PerConcept<Week> = {
  auralis: {
    heroes: [
      {
        title: 'The festive edit is here',
        line: 'Kurtas and juttis from ₹799',
        ground: 'main',
        items: [
          ['kurta', 'maroon'],
          ['purse', 'teal'],
          ['flat', 'coral'],
        ],
        path: '/c/women-ethnic',
      },
      {
        title: 'Fresh off the court',
        line: 'Sneakers for the stairs',
        ground: 'deep',
        items: [
          ['sneaker', 'white'],
          ['cap', 'coral'],
          ['socks', 'mint'],
        ],
        path: '/c/shoesandbags-mensshoes-sneakers',
      },
      {
        title: 'Office hours, your rules',
        line: 'Shirts and bags that mean business',
        ground: 'pale',
        items: [
          ['shirt', 'navy'],
          ['briefcase', 'tan brown'],
          ['watch', 'black'],
        ],
        path: '/department/men',
      },
    ],
    offers: [
      {
        title: 'Bags for every plan',
        line: 'Up to 50% off',
        ground: 'accent',
        items: [['handbag', 'beige']],
        path: '/c/shoesandbags-bags',
      },
      {
        title: 'Gold, silver, you',
        line: 'Jewellery from ₹499',
        ground: 'deep',
        items: [['ring', 'gold']],
        path: '/c/accessories-jewellery',
      },
    ],
    budgets: [499, 999, 1499],
  },
  torvo: {
    heroes: [
      {
        title: 'Big style. Small bill.',
        line: 'New tees every Friday',
        ground: 'deep',
        items: [
          ['tee', 'mustard'],
          ['jeans', 'blue'],
          ['sneaker', 'white'],
        ],
        path: '/department/torvomen',
      },
      {
        title: 'Kurtas for all seven days',
        line: 'From ₹299',
        ground: 'main',
        items: [
          ['kurta', 'teal'],
          ['kurta', 'coral'],
          ['sandal', 'brown'],
        ],
        path: '/c/torvowomen-ethnic-kurtas',
      },
      {
        title: 'Street is a state of mind',
        line: 'VEL_K: oversized, overdue',
        ground: 'accent',
        items: [
          ['skateboard', 'multicolour'],
          ['tee', 'black'],
          ['cap', 'white'],
        ],
        path: '/department/urban',
      },
    ],
    offers: [
      {
        title: 'Kids grow. Prices don’t.',
        line: 'Tees from ₹129',
        ground: 'pale',
        items: [['tee', 'yellow']],
        path: '/department/torvoboys',
      },
      {
        title: 'Work shirts, sorted',
        line: 'From ₹349',
        ground: 'main',
        items: [['shirt', 'navy']],
        path: '/c/torvomen-topwear-shirts',
      },
    ],
    budgets: [199, 299, 499],
  },
  nesterra: {
    heroes: [
      {
        title: 'Monsoon evenings, sorted',
        line: 'Up to 50% off the living room',
        ground: 'main',
        items: [
          ['sofa', 'mustard'],
          ['plant', 'multicolour'],
          ['cushion', 'teal'],
        ],
        path: '/department/livingroom',
      },
      {
        title: 'Sleep in on Sunday',
        line: 'Bedding worth staying in',
        ground: 'pale',
        items: [
          ['bed', 'rust'],
          ['quilt', 'sage green'],
          ['alarmClock', 'multicolour'],
        ],
        path: '/department/bedroom',
      },
      {
        title: 'Dinner is on us. Well, the plates are.',
        line: 'Tableware from ₹249',
        ground: 'deep',
        items: [
          ['teapot', 'teal'],
          ['bowl', 'mustard'],
          ['mug', 'coral'],
        ],
        path: '/department/diningroom',
      },
    ],
    offers: [
      {
        title: 'Light up the corners',
        line: 'Lanterns and diyas',
        ground: 'deep',
        items: [['lantern', 'orange']],
        path: '/c/decor-lighting',
      },
      {
        title: 'Desk with a view',
        line: 'Home office from ₹149',
        ground: 'accent',
        items: [['chair', 'brown']],
        path: '/department/homeoffice',
      },
    ],
    budgets: [499, 999, 4999],
  },
  pemmi: {
    heroes: [
      {
        title: 'Little monsters welcome',
        line: 'Clothes and toys from day one',
        ground: 'main',
        items: [
          ['teddy', 'multicolour'],
          ['romper', 'yellow'],
          ['rocket', 'multicolour'],
        ],
        path: '/department/toysandschool',
      },
      {
        title: 'Hello, tiny toes',
        line: 'Organic cotton from ₹299',
        ground: 'pale',
        items: [
          ['romper', 'mint'],
          ['socks', 'coral'],
          ['babyBottle', 'multicolour'],
        ],
        path: '/department/babyessentials',
      },
      {
        title: 'First bell, best bag',
        line: 'Bags and boxes from ₹199',
        ground: 'accent',
        items: [
          ['backpack', 'light blue'],
          ['lunchbox', 'multicolour'],
          ['pencil', 'multicolour'],
        ],
        path: '/c/toysandschool-school',
      },
    ],
    offers: [
      {
        title: 'Roar!',
        line: 'Dinosaurs from ₹299',
        ground: 'deep',
        items: [['tyrannosaur', 'multicolour']],
        path: '/c/toysandschool-play-creatures',
      },
      {
        title: 'Twirl tested',
        line: 'Dresses for big days',
        ground: 'accent',
        items: [['dress', 'pink']],
        path: '/c/girlsclothing-everyday-dresses',
      },
    ],
    budgets: [299, 499, 999],
  },
};
