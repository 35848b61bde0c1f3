import { type Assortment, defineSubCategory } from './assortment';

export const nesterra: Assortment = {
  livingroom: {
    title: 'Living Room',
    categories: {
      furniture: {
        title: 'Furniture',
        brands: ['Aangwood', 'Baithaka'],
        subCategories: {
          sofas: defineSubCategory(
            'Sofas',
            'sofa',
            'furniture',
            [18999, 54999],
            'home',
            'Sheesham and Linen',
            [
              ['Mehfil 2-Seater Sofa', 'loveseat'],
              'Sukoon 3-Seater Fabric Sofa',
              ['Adda Compact Sofa', 'loveseat'],
              ['Chaupal 3-Seater Velvet Sofa', 'sofa', 'Sheesham and Velvet'],
            ],
          ),
          chairs: defineSubCategory('Chairs', 'chair', 'furniture', [3999, 12999], 'wood', 'Mango Wood', [
            'Curved Back Accent Chair',
            'Spindle Reading Chair',
          ]),
          tables: defineSubCategory('Tables', 'table', 'furniture', [4999, 16999], 'wood', 'Acacia Wood', [
            'Low Coffee Table',
            'Angled Leg Centre Table',
            'Rounded Edge Coffee Table',
          ]),
        },
      },
      furnishing: {
        title: 'Soft Furnishing',
        brands: ['Mittiloom', 'Neelinen'],
        subCategories: {
          cushions: defineSubCategory(
            'Cushions & Covers',
            'cushion',
            'textile',
            [299, 1299],
            'home',
            'Cotton',
            [
              'Gulmohar Embroidered Cushion',
              'Marigold Appliqué Cushion Cover',
              ['Velvet Daisy Cushion', 'cushion', 'Velvet'],
              'Kantha Stitch Cushion Cover',
            ],
          ),
          curtains: defineSubCategory('Curtains', 'curtain', 'textile', [999, 3499], 'home', 'Linen Blend', [
            'Room-Darkening Door Curtain, Set of 2',
            'Sheer Linen Window Curtain, Set of 2',
          ]),
          rugs: defineSubCategory(
            'Rugs & Dhurries',
            'rug',
            'textile',
            [1499, 9999],
            'home',
            'Wool and Jute',
            [
              'Hand-Knotted Diamond Rug',
              ['Reversible Cotton Dhurrie', 'rug', 'Cotton'],
              'Fringed Hallway Rug',
            ],
          ),
        },
      },
    },
  },
  bedroom: {
    title: 'Bedroom',
    categories: {
      furniture: {
        title: 'Beds & Storage',
        brands: ['Aangwood', 'Baithaka'],
        subCategories: {
          beds: defineSubCategory('Beds', 'bed', 'beds', [19999, 59999], 'home', 'Solid Sheesham', [
            ['Aaraam Upholstered Bed', 'bed', 'Sheesham and Linen'],
            'Low Platform Bed with Storage',
          ]),
          wardrobes: defineSubCategory(
            'Wardrobes',
            'wardrobe',
            'furniture',
            [16999, 42999],
            'wood',
            'Engineered Wood',
            ['2-Door Wardrobe with Drawer', 'Panelled Wardrobe', ['Bedside Chest of Drawers', 'cabinet']],
          ),
        },
      },
      bedding: {
        title: 'Bedding',
        brands: ['Neelinen', 'Mittiloom'],
        subCategories: {
          bedsheets: defineSubCategory(
            'Bedsheets & Quilts',
            'sheets',
            'bedding',
            [899, 4999],
            'soft',
            'Cotton',
            [
              '300-Thread-Count Bedsheet Set',
              ['Jaipuri Razai Quilt', 'quilt'],
              ['Diamond Stitch Comforter', 'quilt'],
            ],
          ),
          nightstand: defineSubCategory(
            'Clocks & Candles',
            'alarmClock',
            'decor',
            [499, 1999],
            'home',
            'Metal',
            ['Twin Bell Alarm Clock', ['Ribbed Pillar Candle', 'candle', 'Soy Wax']],
          ),
        },
      },
    },
  },
  diningroom: {
    title: 'Dining & Kitchen',
    categories: {
      tableware: {
        title: 'Tableware',
        brands: ['Rasodara', 'Thaalika'],
        subCategories: {
          dinnerware: defineSubCategory('Dinnerware', 'plate', 'kitchen', [799, 4999], 'soft', 'Stoneware', [
            'Speckled Dinner Set for Four',
            ['Glazed Serving Bowl', 'bowl'],
          ]),
          mugs: defineSubCategory('Cups & Mugs', 'mug', 'kitchen', [249, 999], 'home', 'Stoneware', [
            'Kulhad-Style Coffee Mug',
            ['Chai Cup and Saucer', 'teacup'],
          ]),
          serving: defineSubCategory('Serveware', 'teapot', 'kitchen', [699, 2499], 'home', 'Porcelain', [
            'Round Belly Teapot',
            ['Airtight Glass Jar', 'jar', 'Glass'],
          ]),
          glasses: defineSubCategory('Glassware', 'tumbler', 'kitchen', [399, 1499], 'soft', 'Glass', [
            'Tapered Lassi Glasses, Set of 6',
            ['Stemmed Glasses, Set of 4', 'wineGlass'],
          ]),
          cutlery: defineSubCategory(
            'Cutlery',
            'cutlery',
            'kitchen',
            [499, 2499],
            'metal',
            'Stainless Steel',
            ['Satin Finish Cutlery, 24 Pieces', 'Everyday Cutlery, 16 Pieces'],
          ),
        },
      },
      cookware: {
        title: 'Cookware',
        brands: ['Rasodara', 'Tavaa Works'],
        subCategories: {
          pans: defineSubCategory('Pans & Pots', 'pan', 'kitchen', [899, 3499], 'everyday', 'Cast Iron', [
            'Pre-Seasoned Skillet',
            ['Two-Handle Casserole', 'pot'],
            'Non-Stick Dosa Pan',
          ]),
          knives: defineSubCategory(
            'Kitchen Tools',
            'knife',
            'kitchen',
            [299, 1499],
            'metal',
            'Stainless Steel',
            [
              'Santoku Knife',
              ['Leak-Proof Tiffin Box', 'lunchbox'],
              ['Long Serving Spoon', 'spoon'],
              ['Salt and Masala Shaker', 'saltShaker'],
            ],
          ),
        },
      },
    },
  },
  homeoffice: {
    title: 'Home Office',
    categories: {
      work: {
        title: 'Work & Study',
        brands: ['Kaagazi', 'Aangwood'],
        subCategories: {
          desks: defineSubCategory('Desks', 'table', 'furniture', [6999, 18999], 'wood', 'Mango Wood', [
            'Slim Study Desk',
            'Writing Desk with Cable Tray',
          ]),
          chairs: defineSubCategory(
            'Study Chairs',
            'chair',
            'furniture',
            [3499, 9999],
            'home',
            'Beech Wood',
            ['Study Chair', 'Writing Desk Chair'],
          ),
          storage: defineSubCategory('Storage', 'cabinet', 'furniture', [1999, 8999], 'everyday', 'Steel', [
            '2-Drawer Filing Cabinet',
            ['Desk File Box', 'fileBox', 'Steel', 'stationery'],
          ]),
          stationery: defineSubCategory(
            'Stationery',
            'notebook',
            'stationery',
            [149, 799],
            'home',
            'Handmade Paper',
            ['Terrazzo Hardcover Notebook', 'Pocket Notebook, Set of 2'],
          ),
        },
      },
      desk: {
        title: 'On the Desk',
        brands: ['Kaagazi'],
        subCategories: {
          writing: defineSubCategory(
            'Pens & Planners',
            'ringBinder',
            'stationery',
            [149, 899],
            'home',
            'Paper',
            ['Spiral Planner', ['Brass Ballpoint Pen', 'pen', 'Enamelled Brass']],
          ),
          tools: defineSubCategory('Desk Tools', 'scissors', 'stationery', [149, 699], 'home', 'Steel', [
            'Desk Scissors',
            ['Drafting Ruler', 'ruler'],
          ]),
        },
      },
    },
  },
  decor: {
    title: 'Décor',
    categories: {
      accents: {
        title: 'Accents',
        brands: ['Deepaloka', 'Mittiloom', 'Chitravan'],
        subCategories: {
          vases: defineSubCategory('Vases & Planters', 'vase', 'decor', [599, 3499], 'home', 'Terracotta', [
            'Twin-Handle Terracotta Vase',
            'Hand-Painted Amphora',
          ]),
          mirrors: defineSubCategory('Mirrors', 'mirror', 'decor', [1499, 6999], 'metal', 'Iron', [
            'Petal Frame Wall Mirror',
            ['Brass Rim Hallway Mirror', 'mirror', 'Plated Brass'],
          ]),
          art: defineSubCategory('Wall Art & Clocks', 'painting', 'decor', [799, 4999], 'wood', 'Canvas', [
            'Framed Nilgiri Landscape',
            ['Arched Mantel Clock', 'mantelClock', 'Mango Wood'],
          ]),
          plants: defineSubCategory('Plants & Flowers', 'plant', 'decor', [299, 1499], 'own', 'Faux Greens', [
            'Potted Rubber Plant',
            ['Desert Cactus', 'cactus'],
            ['Mixed Flower Bunch', 'bouquet'],
          ]),
        },
      },
      lighting: {
        title: 'Lights & Festive',
        brands: ['Deepaloka'],
        subCategories: {
          candles: defineSubCategory('Candles & Diyas', 'candle', 'decor', [199, 999], 'soft', 'Soy Wax', [
            'Mogra Scented Candle',
            ['Hand-Painted Clay Diya, Set of 4', 'diya', 'Clay'],
          ]),
          lanterns: defineSubCategory(
            'Lanterns',
            'lantern',
            'decor',
            [499, 1999],
            'bright',
            'Handmade Paper',
            ['Ribbed Paper Lantern', 'Balcony Party Lantern'],
          ),
        },
      },
    },
  },
  bathandlaundry: {
    title: 'Bath & Laundry',
    categories: {
      bath: {
        title: 'Bath',
        brands: ['Neelinen', 'Snaanam'],
        subCategories: {
          towels: defineSubCategory('Towels', 'towels', 'textile', [399, 1999], 'home', 'Cotton Terry', [
            '500 GSM Bath Towels, Set of 3',
            'Quick-Dry Hand Towels, Set of 3',
          ]),
          accessories: defineSubCategory('Bath Extras', 'lotion', 'utility', [199, 1299], 'soft', 'Ceramic', [
            'Matte Soap Dispenser',
            ['Natural Loofah Sponge', 'sponge', 'Loofah'],
            ['Bamboo Toothbrush, Pack of 4', 'toothbrush', 'Bamboo'],
            ['Olive Oil Soap Bar', 'soap', 'Olive Oil', 'beauty'],
          ]),
        },
      },
      laundry: {
        title: 'Laundry & Cleaning',
        brands: ['Saafika'],
        subCategories: {
          baskets: defineSubCategory('Baskets & Bins', 'basket', 'utility', [499, 1999], 'wood', 'Cane', [
            'Handwoven Laundry Basket',
            ['Mesh Waste Bin', 'bin', 'Steel'],
          ]),
          cleaning: defineSubCategory(
            'Cleaning',
            'bucket',
            'utility',
            [149, 699],
            'home',
            'Recycled Plastic',
            [
              '15 L Bucket with Handle',
              ['Soft Grass Broom', 'broom', 'Grass'],
              ['Kitchen Sponge, Pack of 6', 'sponge', 'Cellulose'],
            ],
          ),
        },
      },
    },
  },
};
