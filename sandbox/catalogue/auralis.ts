import { type Assortment, defineSubCategory } from './assortment';

export const auralis: Assortment = {
  women: {
    title: 'Women',
    categories: {
      ethnic: {
        title: 'Ethnic Wear',
        brands: ['Nooravi', 'Sitaarika', 'Kaashmeera'],
        subCategories: {
          kurtas: defineSubCategory('Kurtas & Kurtis', 'kurta', 'clothes', [799, 2499], 'earthy', 'Cotton', [
            'Chikankari Straight Kurta',
            'Block-Printed A-Line Kurta',
            'Mirror-Work Festive Kurta',
            'Striped Handloom Kurti',
          ]),
          sarees: defineSubCategory('Sarees', 'sari', 'draped', [1499, 5999], 'bright', 'Silk Blend', [
            'Zari Border Banarasi Saree',
            'Printed Chanderi Saree',
            'Temple Border Kanjivaram Saree',
          ]),
          stoles: defineSubCategory(
            'Dupattas & Stoles',
            'scarf',
            'draped',
            [499, 1499],
            'earthy',
            'Cotton Silk',
            ['Bandhani Dupatta', 'Embroidered Pashmina-Feel Stole'],
          ),
        },
      },
      western: {
        title: 'Western Wear',
        brands: ['Talvane', 'Mirellika', 'Ombrelika'],
        subCategories: {
          tops: defineSubCategory('Tops', 'blouse', 'clothes', [599, 1799], 'soft', 'Viscose', [
            'V-Neck Flutter-Sleeve Top',
            'Solid Wrap Top',
            'Floral Print Peplum Top',
          ]),
          tshirts: defineSubCategory('T-Shirts', 'tee', 'clothes', [399, 1099], 'everyday', 'Cotton', [
            'Relaxed Fit Crew-Neck T-Shirt',
            'Striped Boxy T-Shirt',
          ]),
          dresses: defineSubCategory('Dresses', 'dress', 'clothes', [1199, 3499], 'bright', 'Crepe', [
            'Tiered Midi Dress',
            'Scalloped Hem Skater Dress',
            'Solid Slip Dress with Belt',
            'Printed Sundress',
          ]),
          skirts: defineSubCategory('Skirts', 'skirt', 'clothes', [899, 1999], 'earthy', 'Linen Blend', [
            'Pleated Midi Skirt',
            'Flared Linen Skirt',
          ]),
          jeans: defineSubCategory('Jeans & Trousers', 'jeans', 'trousers', [1299, 2799], 'denim', 'Denim', [
            'High-Rise Straight Jeans',
            'Slim Fit Ankle Jeans',
          ]),
        },
      },
      layers: {
        title: 'Layers & Lounge',
        brands: ['Talvane', 'Ombrelika'],
        subCategories: {
          jackets: defineSubCategory(
            'Jackets & Coats',
            'coat',
            'outerwear',
            [1999, 4999],
            'earthy',
            'Wool Blend',
            ['Double-Breasted Trench Coat', 'Longline Wool-Blend Coat'],
          ),
          sweaters: defineSubCategory(
            'Sweaters',
            'sweater',
            'clothes',
            [1099, 2499],
            'soft',
            'Acrylic Wool',
            [
              'Fair Isle High-Neck Sweater',
              'Chunky Knit Pullover',
              ['Boat-Neck Cotton Sweater', 'sweater', 'Cotton'],
              'Ribbed Roll-Neck Sweater',
            ],
          ),
          robes: defineSubCategory('Nightwear & Robes', 'robe', 'clothes', [999, 2199], 'soft', 'Satin', [
            'Floral Print Kimono Robe',
            'Satin Wrap Robe with Sash',
          ]),
          swimwear: defineSubCategory(
            'Swimwear',
            'swimsuit',
            'underwear',
            [1299, 2499],
            'bright',
            'Stretch Nylon',
            ['Criss-Cross Back Swimsuit', 'Belted Pool Swimsuit'],
          ),
        },
      },
    },
  },
  men: {
    title: 'Men',
    categories: {
      topwear: {
        title: 'Topwear',
        brands: ['Harkesh & Sons', 'Dhruvane', 'Northquay'],
        subCategories: {
          shirts: defineSubCategory('Shirts', 'shirt', 'menswear', [999, 2499], 'everyday', 'Cotton', [
            'Slim Fit Striped Formal Shirt',
            'Wrinkle-Free Office Shirt',
            'Checked Oxford Shirt',
            'Regular Fit Poplin Shirt',
          ]),
          tshirts: defineSubCategory('T-Shirts', 'tee', 'menswear', [499, 1299], 'everyday', 'Cotton', [
            'Colour-Block Crew-Neck T-Shirt',
            'Regular Fit Pique T-Shirt',
            'Heavyweight Boxy T-Shirt',
          ]),
          sweaters: defineSubCategory(
            'Sweaters',
            'sweater',
            'menswear',
            [1299, 2799],
            'earthy',
            'Lambswool Blend',
            ['Patterned Turtle-Neck Sweater', 'Ribbed Crew-Neck Sweater'],
          ),
        },
      },
      bottomwear: {
        title: 'Bottomwear',
        brands: ['Dhruvane', 'Northquay'],
        subCategories: {
          jeans: defineSubCategory('Jeans', 'jeans', 'trousers', [1499, 3299], 'denim', 'Denim', [
            'Tapered Fit Stretch Jeans',
            'Straight Fit Selvedge Jeans',
          ]),
          chinos: defineSubCategory('Chinos', 'jeans', 'trousers', [1299, 2299], 'earthy', 'Cotton Twill', [
            'Slim Fit Twill Chinos',
            'Relaxed Pleated Chinos',
          ]),
          shorts: defineSubCategory('Shorts', 'shorts', 'trousers', [699, 1499], 'everyday', 'Cotton Linen', [
            'Drawstring Linen-Blend Shorts',
            'Solid Lounge Shorts',
          ]),
        },
      },
      occasion: {
        title: 'Occasion Wear',
        brands: ['Harkesh & Sons', 'Raagdaar'],
        subCategories: {
          kurtas: defineSubCategory('Kurtas', 'kurta', 'menswear', [1199, 3499], 'earthy', 'Cotton Silk', [
            'Mandarin Collar Festive Kurta',
            'Embroidered Placket Kurta',
            'Solid Handloom Kurta',
          ]),
          blazers: defineSubCategory(
            'Blazers',
            'blazer',
            'outerwear',
            [2999, 6999],
            'everyday',
            'Wool Blend',
            ['Notch Lapel Tailored Blazer', ['Unlined Summer Blazer', 'blazer', 'Linen Blend']],
          ),
        },
      },
    },
  },
  shoesandbags: {
    title: 'Shoes & Bags',
    categories: {
      womensshoes: {
        title: "Women's Shoes",
        brands: ['Pagdandi Row', 'Solvenne'],
        subCategories: {
          heels: defineSubCategory('Heels', 'heel', 'shoes', [1499, 3499], 'bright', 'Vegan Leather', [
            'Slingback Stiletto Pumps',
            'Pointed-Toe Block Pumps',
          ]),
          flats: defineSubCategory('Flats', 'flat', 'shoes', [899, 1999], 'soft', 'Faux Suede', [
            'Almond-Toe Ballerinas',
            'Embroidered Jutti Flats',
          ]),
          sandals: defineSubCategory('Sandals', 'sandal', 'shoes', [1199, 2799], 'leather', 'Vegan Leather', [
            'Knotted Block-Heel Sandals',
            'Strappy Evening Sandals',
          ]),
          boots: defineSubCategory('Boots', 'boot', 'shoes', [2499, 4999], 'leather', 'Leather', [
            'Block-Heel Ankle Boots',
            ['Pull-On Suede Boots', 'boot', 'Suede'],
          ]),
        },
      },
      mensshoes: {
        title: "Men's Shoes",
        brands: ['Jodhvane', 'Northquay'],
        subCategories: {
          formal: defineSubCategory('Formal Shoes', 'shoe', 'shoes', [1999, 4499], 'leather', 'Leather', [
            'Lace-Up Derby Shoes',
            'Burnished Oxford Shoes',
          ]),
          sneakers: defineSubCategory(
            'Sneakers',
            'sneaker',
            'shoes',
            [1799, 4299],
            'everyday',
            'Mesh and Suede',
            ['Retro Runner Sneakers', 'Low-Top Court Sneakers', 'Cushioned Everyday Sneakers'],
          ),
          boots: defineSubCategory(
            'Boots',
            'hikingBoot',
            'shoes',
            [2999, 5499],
            'leather',
            'Nubuck Leather',
            ['Lace-Up Hiking Boots', 'Padded Collar Trail Boots'],
          ),
          slides: defineSubCategory('Slippers', 'slipper', 'shoes', [399, 999], 'everyday', 'Rubber', [
            'Contour Footbed Flip-Flops',
            'Soft Strap Flip-Flops',
          ]),
        },
      },
      bags: {
        title: 'Bags & Luggage',
        brands: ['Koshvi', 'Thailaa Studio'],
        subCategories: {
          handbags: defineSubCategory(
            'Handbags',
            'handbag',
            'bag',
            [1499, 3999],
            'leather',
            'Vegan Leather',
            ['Two-Tone Structured Satchel', 'Top-Handle Office Tote', 'Buckled Day Bag'],
          ),
          clutches: defineSubCategory('Clutches & Wallets', 'purse', 'bag', [699, 1799], 'bright', 'Satin', [
            'Kiss-Lock Evening Clutch',
            'Framed Potli Purse',
          ]),
          pouches: defineSubCategory('Pouches', 'pouch', 'bag', [399, 999], 'soft', 'Quilted Nylon', [
            'Zip-Around Travel Pouch',
            'Quilted Make-Up Pouch',
          ]),
          backpacks: defineSubCategory(
            'Backpacks',
            'backpack',
            'bag',
            [1299, 2999],
            'everyday',
            'Recycled Polyester',
            ['22 L Laptop Backpack', 'Front-Pocket City Backpack'],
          ),
          briefcases: defineSubCategory(
            'Office Bags',
            'briefcase',
            'bag',
            [2499, 5999],
            'leather',
            'Leather',
            ['Slim Leather Briefcase', 'Two-Lock Office Briefcase'],
          ),
          luggage: defineSubCategory('Luggage', 'trolley', 'bag', [3499, 8999], 'everyday', 'Polycarbonate', [
            '55 cm Cabin Trolley',
            '68 cm Check-In Trolley',
          ]),
        },
      },
    },
  },
  accessories: {
    title: 'Accessories',
    categories: {
      jewellery: {
        title: 'Jewellery & Watches',
        brands: ['Sitaarika', 'Ortique'],
        subCategories: {
          rings: defineSubCategory('Rings', 'ring', 'trinket', [499, 1999], 'metal', 'Plated Brass', [
            'Solitaire Cocktail Ring',
            'Adjustable Stone Ring',
          ]),
          necklaces: defineSubCategory(
            'Necklaces',
            'beads',
            'trinket',
            [699, 2999],
            'bright',
            'Glass Beads',
            ['Beaded Tassel Necklace', 'Layered Temple Necklace'],
          ),
          watches: defineSubCategory(
            'Watches',
            'watch',
            'trinket',
            [1799, 6999],
            'everyday',
            'Stainless Steel',
            ['Classic Round Dial Watch', 'Minimal Analogue Watch', 'Chronograph Sport Watch'],
          ),
        },
      },
      everyday: {
        title: 'Everyday Extras',
        brands: ['Ortique', 'Talvane'],
        subCategories: {
          sunglasses: defineSubCategory(
            'Sunglasses',
            'sunglasses',
            'trinket',
            [799, 2499],
            'everyday',
            'Acetate',
            ['UV-Protected Oval Sunglasses', 'Oversized Retro Sunglasses'],
          ),
          frames: defineSubCategory('Frames', 'glasses', 'trinket', [999, 2299], 'everyday', 'Acetate', [
            'Blue-Cut Square Frames',
            'Light Reading Frames',
          ]),
          hats: defineSubCategory('Caps & Hats', 'cap', 'trinket', [399, 1299], 'everyday', 'Cotton Twill', [
            'Curved Brim Baseball Cap',
            ['Ribbon-Trim Straw Hat', 'hat', 'Straw'],
          ]),
          umbrellas: defineSubCategory('Umbrellas', 'umbrella', 'trinket', [599, 1299], 'bright', 'Pongee', [
            'Windproof Monsoon Umbrella',
            'Three-Fold Pocket Umbrella',
          ]),
        },
      },
    },
  },
  beauty: {
    title: 'Beauty',
    categories: {
      makeup: {
        title: 'Make-Up & Care',
        brands: ['Velmorra', 'Haldika'],
        subCategories: {
          lips: defineSubCategory('Lips', 'lipstick', 'beauty', [349, 999], 'lips', 'Shea Butter', [
            'Velvet Matte Lipstick',
            'Sheer Tinted Lip Colour',
          ]),
          body: defineSubCategory('Bath & Body', 'lotion', 'beauty', [299, 899], 'soft', 'Aloe and Almond', [
            'Rose & Vetiver Body Lotion',
            ['Handmade Saffron Soap', 'soap', 'Plant Oils'],
          ]),
          hair: defineSubCategory('Hair', 'comb', 'beauty', [199, 699], 'leather', 'Neem Wood', [
            'Wide-Tooth Neem Comb',
            ['Satin Bow Hair Clip', 'bow', 'Satin'],
          ]),
          grooming: defineSubCategory(
            'Grooming',
            'razor',
            'beauty',
            [149, 799],
            'everyday',
            'Steel and Cork',
            ['Close Shave Razor', ['Soft Bristle Toothbrush', 'toothbrush', 'Bamboo']],
          ),
        },
      },
    },
  },
};
