import { type Assortment, defineSubCategory } from './assortment';

export const torvo: Assortment = {
  torvowomen: {
    title: 'Women',
    categories: {
      ethnic: {
        title: 'Ethnic Wear',
        brands: ['Kurtiva', 'Aangvika'],
        subCategories: {
          kurtas: defineSubCategory('Kurtas & Kurtis', 'kurta', 'clothes', [299, 899], 'bright', 'Cotton', [
            'Printed Straight Kurta',
            'Solid A-Line Kurti',
            'Gota Trim Festive Kurta',
            ['Everyday Rayon Kurta', 'kurta', 'Rayon'],
          ]),
          sarees: defineSubCategory('Sarees', 'sari', 'draped', [499, 1299], 'bright', 'Poly Silk', [
            'Woven Border Saree',
            'Printed Daily-Wear Saree',
          ]),
          dupattas: defineSubCategory('Dupattas', 'scarf', 'draped', [149, 399], 'bright', 'Chiffon', [
            'Printed Chiffon Dupatta',
            ['Plain Cotton Dupatta', 'scarf', 'Cotton'],
          ]),
        },
      },
      western: {
        title: 'Western Wear',
        brands: ['Tezvaar', 'Galli Nine'],
        subCategories: {
          tops: defineSubCategory('Tops', 'blouse', 'clothes', [199, 599], 'soft', 'Viscose', [
            'Ribbed V-Neck Top',
            'Printed Smocked Top',
            'Puff-Sleeve Top',
          ]),
          tshirts: defineSubCategory('T-Shirts', 'tee', 'clothes', [149, 399], 'everyday', 'Cotton', [
            'Chest Panel T-Shirt',
            'Striped Crew-Neck T-Shirt',
          ]),
          dresses: defineSubCategory('Dresses', 'dress', 'clothes', [499, 1099], 'bright', 'Polyester', [
            'Printed Skater Dress',
            'Tiered Maxi Dress',
          ]),
          jeans: defineSubCategory('Jeans & Jeggings', 'jeans', 'trousers', [499, 1099], 'denim', 'Denim', [
            'Skinny Fit Jeggings',
            'High-Waist Wide-Leg Jeans',
          ]),
          skirts: defineSubCategory('Skirts', 'skirt', 'clothes', [399, 799], 'earthy', 'Cotton', [
            'Flared Midi Skirt',
            'Printed Wrap Skirt',
          ]),
        },
      },
      extras: {
        title: 'Shoes & Accessories',
        brands: ['Padukaa Street', 'Tezvaar'],
        subCategories: {
          sandals: defineSubCategory(
            'Sandals & Flats',
            'sandal',
            'shoes',
            [299, 799],
            'leather',
            'Vegan Leather',
            ['Block-Heel Sandals', ['Comfort Ballerinas', 'flat']],
          ),
          bags: defineSubCategory('Bags', 'handbag', 'bag', [399, 999], 'leather', 'Vegan Leather', [
            'Two-Tone Handbag',
            ['Coin Purse', 'purse'],
          ]),
          jewellery: defineSubCategory('Jewellery', 'beads', 'trinket', [99, 399], 'bright', 'Glass Beads', [
            'Beaded Tassel Necklace',
            ['Adjustable Stone Ring', 'ring', 'Enamelled Brass'],
          ]),
        },
      },
    },
  },
  torvomen: {
    title: 'Men',
    categories: {
      topwear: {
        title: 'Topwear',
        brands: ['Tezvaar', 'Denvaar'],
        subCategories: {
          tshirts: defineSubCategory('T-Shirts', 'tee', 'menswear', [149, 499], 'everyday', 'Cotton', [
            'Crew-Neck T-Shirt',
            'Colour-Block T-Shirt',
            'Chest Stripe T-Shirt',
            'Sports T-Shirt',
          ]),
          shirts: defineSubCategory('Shirts', 'shirt', 'menswear', [349, 899], 'everyday', 'Cotton Blend', [
            'Slim Fit Formal Shirt',
            'Striped Office Shirt',
            'Checked Casual Shirt',
          ]),
          sweaters: defineSubCategory(
            'Sweaters & Sweatshirts',
            'sweater',
            'menswear',
            [449, 999],
            'earthy',
            'Acrylic',
            ['Patterned Winter Sweater', 'Fleece-Lined Sweatshirt'],
          ),
          jackets: defineSubCategory('Jackets', 'coat', 'outerwear', [899, 1799], 'earthy', 'Polyester', [
            'Button-Front Jacket',
            'Checked Car Coat',
          ]),
        },
      },
      bottomwear: {
        title: 'Bottomwear',
        brands: ['Denvaar', 'Galli Nine'],
        subCategories: {
          jeans: defineSubCategory('Jeans', 'jeans', 'trousers', [499, 1199], 'denim', 'Denim', [
            'Slim Fit Jeans',
            'Straight Fit Jeans',
          ]),
          shorts: defineSubCategory('Shorts', 'shorts', 'trousers', [249, 599], 'everyday', 'Cotton', [
            'Printed Boxer Shorts',
            'Drawstring Shorts',
          ]),
          innerwear: defineSubCategory(
            'Innerwear & Socks',
            'briefs',
            'underwear',
            [99, 349],
            'everyday',
            'Cotton',
            ['Ribbed Briefs, Pack of 3', ['Pack of 5 Ankle Socks', 'socks', 'Cotton', 'socks']],
          ),
        },
      },
      extras: {
        title: 'Shoes & Accessories',
        brands: ['Padukaa Street', 'Tezvaar'],
        subCategories: {
          shoes: defineSubCategory('Shoes', 'sneaker', 'shoes', [499, 1299], 'everyday', 'Mesh', [
            'Lace-Up Sports Shoes',
            ['Derby Shoes', 'shoe', 'Vegan Leather'],
            ['Cushioned Flip-Flops', 'slipper', 'Rubber'],
          ]),
          caps: defineSubCategory('Caps & Sunglasses', 'cap', 'trinket', [149, 399], 'everyday', 'Cotton', [
            'Embroidered Cap',
            ['Square Sunglasses', 'sunglasses', 'Acetate'],
          ]),
        },
      },
    },
  },
  torvogirls: {
    title: 'Girls',
    categories: {
      clothing: {
        title: 'Clothing',
        brands: ['Chotu & Co', 'Kurtiva'],
        subCategories: {
          dresses: defineSubCategory('Dresses', 'dress', 'kidswear', [299, 799], 'kids', 'Cotton', [
            'Twirl Party Dress',
            'Printed Sundress',
            'Polka Dot Frock',
          ]),
          tops: defineSubCategory('Tops & Tees', 'blouse', 'kidswear', [129, 349], 'kids', 'Cotton', [
            'Ruffle Sleeve Top',
            ['Sunny Day T-Shirt', 'tee'],
            ['Striped Boat-Neck T-Shirt', 'tee'],
          ]),
          skirts: defineSubCategory(
            'Skirts & Lehengas',
            'skirt',
            'kidswear',
            [249, 799],
            'bright',
            'Cotton',
            ['Festive Lehenga Skirt', 'Polka Dot Skirt'],
          ),
          shoes: defineSubCategory('Shoes', 'ballerina', 'kidsShoes', [249, 599], 'kids', 'Vegan Leather', [
            'Bow Ballerinas',
            ['Glitter Sneakers', 'sneaker'],
          ]),
        },
      },
    },
  },
  torvoboys: {
    title: 'Boys',
    categories: {
      clothing: {
        title: 'Clothing',
        brands: ['Chotu & Co', 'Denvaar'],
        subCategories: {
          tshirts: defineSubCategory('T-Shirts', 'tee', 'kidswear', [129, 349], 'kids', 'Cotton', [
            'Cricket Practice T-Shirt',
            'Striped T-Shirt',
          ]),
          bottoms: defineSubCategory('Jeans & Shorts', 'jeans', 'kidswear', [249, 699], 'denim', 'Denim', [
            'Pull-On Jeans',
            ['Jersey Shorts', 'shorts', 'Cotton Jersey'],
          ]),
          shirts: defineSubCategory('Shirts', 'shirt', 'kidswear', [249, 599], 'kids', 'Cotton', [
            'Checked Weekend Shirt',
            'Striped Shirt',
          ]),
          kurtas: defineSubCategory('Kurtas', 'kurta', 'kidswear', [299, 699], 'bright', 'Cotton', [
            'Festive Kurta',
            ['Striped Linen Kurta', 'kurta', 'Linen'],
          ]),
          shoes: defineSubCategory('Shoes', 'sneaker', 'kidsShoes', [299, 699], 'everyday', 'Mesh', [
            'Light-Step Sneakers',
            ['Beach Slippers', 'slipper', 'Rubber'],
          ]),
        },
      },
    },
  },
  torvokids: {
    title: 'Kids & Infants',
    categories: {
      infants: {
        title: 'Infants',
        brands: ['Chotu & Co'],
        subCategories: {
          rompers: defineSubCategory(
            'Rompers & Bodysuits',
            'romper',
            'babywear',
            [149, 449],
            'kids',
            'Cotton',
            ['Heart Print Romper', 'Pack of 2 Bodysuits'],
          ),
          woollens: defineSubCategory('Woollens', 'sweater', 'babywear', [249, 599], 'kids', 'Acrylic', [
            'Knitted Baby Sweater',
            ['Pack of 3 Baby Socks', 'socks'],
          ]),
        },
      },
      school: {
        title: 'School & Play',
        brands: ['Chotu & Co'],
        subCategories: {
          bags: defineSubCategory('School Bags', 'backpack', 'bag', [399, 899], 'kids', 'Polyester', [
            'Two-Pocket School Bag',
            'Padded Strap School Bag',
          ]),
          shoes: defineSubCategory('Shoes', 'ballerina', 'kidsShoes', [299, 699], 'kids', 'Vegan Leather', [
            'Mary Jane Shoes',
            ['Lace-Up School Shoes', 'shoe'],
          ]),
          toys: defineSubCategory('Toys', 'teddy', 'toy', [149, 599], 'own', 'Plush', [
            'Cuddly Bear',
            ['Pull-Back Jeep', 'car', 'Wood'],
            ['School Bus', 'bus', 'Wood'],
            ['Five Dolls in One', 'doll', 'Wood'],
          ]),
        },
      },
    },
  },
  urban: {
    title: 'VEL_K',
    categories: {
      street: {
        title: 'Streetwear',
        brands: ['VEL_K'],
        subCategories: {
          oversized: defineSubCategory(
            'Oversized Tees',
            'tee',
            'menswear',
            [299, 699],
            'everyday',
            'Cotton',
            ['Drop-Shoulder T-Shirt', 'Back Print Oversized T-Shirt', 'Acid Wash Boxy T-Shirt'],
          ),
          denim: defineSubCategory('Denim', 'jeans', 'trousers', [799, 1499], 'denim', 'Denim', [
            'Baggy Carpenter Jeans',
            'Cropped Rigid Jeans',
          ]),
          sneakers: defineSubCategory('Sneakers', 'sneaker', 'shoes', [899, 1799], 'bright', 'Mesh', [
            'Chunky Sole Sneakers',
            'Low-Top Street Sneakers',
          ]),
          boards: defineSubCategory('Off Duty', 'skateboard', 'toy', [299, 1499], 'own', 'Maple', [
            'Street Cruiser Board',
            ['Adjustable Roller Skates', 'rollerSkate', 'Vegan Leather'],
          ]),
        },
      },
    },
  },
};
