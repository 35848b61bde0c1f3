import { goods, type Range } from './range';

export const torvo: Range = {
  torvowomen: {
    title: 'Women',
    categories: {
      ethnic: {
        title: 'Ethnic Wear',
        brands: ['Kurtiva', 'Aangvika'],
        goods: {
          kurtas: goods('Kurtas & Kurtis', 'kurta', 'clothes', [299, 899], 'bright', 'Cotton', [
            'Printed Straight Kurta',
            'Solid A-Line Kurti',
            'Gota Trim Festive Kurta',
            ['Everyday Rayon Kurta', 'kurta', 'Rayon'],
          ]),
          sarees: goods('Sarees', 'sari', 'draped', [499, 1299], 'bright', 'Poly Silk', [
            'Woven Border Saree',
            'Printed Daily-Wear Saree',
          ]),
          dupattas: goods('Dupattas', 'scarf', 'draped', [149, 399], 'bright', 'Chiffon', [
            'Printed Chiffon Dupatta',
            ['Plain Cotton Dupatta', 'scarf', 'Cotton'],
          ]),
        },
      },
      western: {
        title: 'Western Wear',
        brands: ['Tezvaar', 'Galli Nine'],
        goods: {
          tops: goods('Tops', 'blouse', 'clothes', [199, 599], 'soft', 'Viscose', [
            'Ribbed V-Neck Top',
            'Printed Smocked Top',
            'Puff-Sleeve Top',
          ]),
          tshirts: goods('T-Shirts', 'tee', 'clothes', [149, 399], 'everyday', 'Cotton', [
            'Chest Panel T-Shirt',
            'Striped Crew-Neck T-Shirt',
          ]),
          dresses: goods('Dresses', 'dress', 'clothes', [499, 1099], 'bright', 'Polyester', [
            'Printed Skater Dress',
            'Tiered Maxi Dress',
          ]),
          jeans: goods('Jeans & Jeggings', 'jeans', 'trousers', [499, 1099], 'denim', 'Denim', [
            'Skinny Fit Jeggings',
            'High-Waist Wide-Leg Jeans',
          ]),
          skirts: goods('Skirts', 'skirt', 'clothes', [399, 799], 'earthy', 'Cotton', [
            'Flared Midi Skirt',
            'Printed Wrap Skirt',
          ]),
        },
      },
      extras: {
        title: 'Shoes & Accessories',
        brands: ['Padukaa Street', 'Tezvaar'],
        goods: {
          sandals: goods('Sandals & Flats', 'sandal', 'shoes', [299, 799], 'leather', 'Vegan Leather', [
            'Block-Heel Sandals',
            ['Comfort Ballerinas', 'flat'],
          ]),
          bags: goods('Bags', 'handbag', 'bag', [399, 999], 'leather', 'Vegan Leather', [
            'Two-Tone Handbag',
            ['Coin Purse', 'purse'],
          ]),
          jewellery: goods('Jewellery', 'beads', 'trinket', [99, 399], 'bright', 'Glass Beads', [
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
        goods: {
          tshirts: goods('T-Shirts', 'tee', 'menswear', [149, 499], 'everyday', 'Cotton', [
            'Crew-Neck T-Shirt',
            'Colour-Block T-Shirt',
            'Chest Stripe T-Shirt',
            'Sports T-Shirt',
          ]),
          shirts: goods('Shirts', 'shirt', 'menswear', [349, 899], 'everyday', 'Cotton Blend', [
            'Slim Fit Formal Shirt',
            'Striped Office Shirt',
            'Checked Casual Shirt',
          ]),
          sweaters: goods('Sweaters & Sweatshirts', 'sweater', 'menswear', [449, 999], 'earthy', 'Acrylic', [
            'Patterned Winter Sweater',
            'Fleece-Lined Sweatshirt',
          ]),
          jackets: goods('Jackets', 'coat', 'outerwear', [899, 1799], 'earthy', 'Polyester', [
            'Button-Front Jacket',
            'Checked Car Coat',
          ]),
        },
      },
      bottomwear: {
        title: 'Bottomwear',
        brands: ['Denvaar', 'Galli Nine'],
        goods: {
          jeans: goods('Jeans', 'jeans', 'trousers', [499, 1199], 'denim', 'Denim', [
            'Slim Fit Jeans',
            'Straight Fit Jeans',
          ]),
          shorts: goods('Shorts', 'shorts', 'trousers', [249, 599], 'everyday', 'Cotton', [
            'Printed Boxer Shorts',
            'Drawstring Shorts',
          ]),
          innerwear: goods('Innerwear & Socks', 'briefs', 'underwear', [99, 349], 'everyday', 'Cotton', [
            'Ribbed Briefs, Pack of 3',
            ['Pack of 5 Ankle Socks', 'socks', 'Cotton', 'socks'],
          ]),
        },
      },
      extras: {
        title: 'Shoes & Accessories',
        brands: ['Padukaa Street', 'Tezvaar'],
        goods: {
          shoes: goods('Shoes', 'sneaker', 'shoes', [499, 1299], 'everyday', 'Mesh', [
            'Lace-Up Sports Shoes',
            ['Derby Shoes', 'shoe', 'Vegan Leather'],
            ['Cushioned Flip-Flops', 'slipper', 'Rubber'],
          ]),
          caps: goods('Caps & Sunglasses', 'cap', 'trinket', [149, 399], 'everyday', 'Cotton', [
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
        goods: {
          dresses: goods('Dresses', 'dress', 'kidswear', [299, 799], 'kids', 'Cotton', [
            'Twirl Party Dress',
            'Printed Sundress',
            'Polka Dot Frock',
          ]),
          tops: goods('Tops & Tees', 'blouse', 'kidswear', [129, 349], 'kids', 'Cotton', [
            'Ruffle Sleeve Top',
            ['Sunny Day T-Shirt', 'tee'],
            ['Striped Boat-Neck T-Shirt', 'tee'],
          ]),
          skirts: goods('Skirts & Lehengas', 'skirt', 'kidswear', [249, 799], 'bright', 'Cotton', [
            'Festive Lehenga Skirt',
            'Polka Dot Skirt',
          ]),
          shoes: goods('Shoes', 'ballerina', 'kidsShoes', [249, 599], 'kids', 'Vegan Leather', [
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
        goods: {
          tshirts: goods('T-Shirts', 'tee', 'kidswear', [129, 349], 'kids', 'Cotton', [
            'Cricket Practice T-Shirt',
            'Striped T-Shirt',
          ]),
          bottoms: goods('Jeans & Shorts', 'jeans', 'kidswear', [249, 699], 'denim', 'Denim', [
            'Pull-On Jeans',
            ['Jersey Shorts', 'shorts', 'Cotton Jersey'],
          ]),
          shirts: goods('Shirts', 'shirt', 'kidswear', [249, 599], 'kids', 'Cotton', [
            'Checked Weekend Shirt',
            'Striped Shirt',
          ]),
          kurtas: goods('Kurtas', 'kurta', 'kidswear', [299, 699], 'bright', 'Cotton', [
            'Festive Kurta',
            ['Striped Linen Kurta', 'kurta', 'Linen'],
          ]),
          shoes: goods('Shoes', 'sneaker', 'kidsShoes', [299, 699], 'everyday', 'Mesh', [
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
        goods: {
          rompers: goods('Rompers & Bodysuits', 'romper', 'babywear', [149, 449], 'kids', 'Cotton', [
            'Heart Print Romper',
            'Pack of 2 Bodysuits',
          ]),
          woollens: goods('Woollens', 'sweater', 'babywear', [249, 599], 'kids', 'Acrylic', [
            'Knitted Baby Sweater',
            ['Pack of 3 Baby Socks', 'socks'],
          ]),
        },
      },
      school: {
        title: 'School & Play',
        brands: ['Chotu & Co'],
        goods: {
          bags: goods('School Bags', 'backpack', 'bag', [399, 899], 'kids', 'Polyester', [
            'Two-Pocket School Bag',
            'Padded Strap School Bag',
          ]),
          shoes: goods('Shoes', 'ballerina', 'kidsShoes', [299, 699], 'kids', 'Vegan Leather', [
            'Mary Jane Shoes',
            ['Lace-Up School Shoes', 'shoe'],
          ]),
          toys: goods('Toys', 'teddy', 'toy', [149, 599], 'own', 'Plush', [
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
        goods: {
          oversized: goods('Oversized Tees', 'tee', 'menswear', [299, 699], 'everyday', 'Cotton', [
            'Drop-Shoulder T-Shirt',
            'Back Print Oversized T-Shirt',
            'Acid Wash Boxy T-Shirt',
          ]),
          denim: goods('Denim', 'jeans', 'trousers', [799, 1499], 'denim', 'Denim', [
            'Baggy Carpenter Jeans',
            'Cropped Rigid Jeans',
          ]),
          sneakers: goods('Sneakers', 'sneaker', 'shoes', [899, 1799], 'bright', 'Mesh', [
            'Chunky Sole Sneakers',
            'Low-Top Street Sneakers',
          ]),
          boards: goods('Off Duty', 'skateboard', 'toy', [299, 1499], 'own', 'Maple', [
            'Street Cruiser Board',
            ['Adjustable Roller Skates', 'rollerSkate', 'Vegan Leather'],
          ]),
        },
      },
    },
  },
};
