import { type Assortment, defineSubCategory } from './assortment';

export const pemmi: Assortment = {
  girlsclothing: {
    title: 'Girls Clothing',
    categories: {
      everyday: {
        title: 'Everyday',
        brands: ['Nanhika', 'Gubbaroo'],
        subCategories: {
          dresses: defineSubCategory('Dresses', 'dress', 'kidswear', [599, 1799], 'kids', 'Cotton', [
            'Scallop Hem Twirl Dress',
            'Polka Dot Pinafore Dress',
            'Party Frock',
            'Floral Garden Dress',
          ]),
          tops: defineSubCategory('Tops & Tees', 'blouse', 'kidswear', [299, 799], 'kids', 'Cotton', [
            'Flutter Sleeve Top',
            ['Striped T-Shirt', 'tee'],
          ]),
          skirts: defineSubCategory('Skirts', 'skirt', 'kidswear', [399, 999], 'kids', 'Cotton', [
            'Pleated Twirl Skirt',
            'Polka Dot Skirt',
          ]),
        },
      },
      special: {
        title: 'Dress-Up',
        brands: ['Nanhika', 'Pipihari'],
        subCategories: {
          ethnic: defineSubCategory(
            'Ethnic Wear',
            'kurta',
            'kidswear',
            [799, 1999],
            'bright',
            'Cotton Silk',
            ['Festive Kurta Set', 'Printed Kurta Set'],
          ),
          hair: defineSubCategory('Bows & Crowns', 'bow', 'trinket', [149, 499], 'kids', 'Satin', [
            'Oversized Satin Bow',
            ['Birthday Crown', 'tiara', 'Felt'],
          ]),
          shoes: defineSubCategory('Shoes', 'ballerina', 'kidsShoes', [599, 1499], 'kids', 'Vegan Leather', [
            'Criss-Cross Ballerinas',
            ['Playground Sneakers', 'sneaker'],
          ]),
        },
      },
    },
  },
  boysclothing: {
    title: 'Boys Clothing',
    categories: {
      everyday: {
        title: 'Everyday',
        brands: ['Gubbaroo', 'Tinkoo'],
        subCategories: {
          tshirts: defineSubCategory('T-Shirts', 'tee', 'kidswear', [299, 799], 'kids', 'Cotton', [
            'Chest Stripe T-Shirt',
            'Big Adventure T-Shirt',
            'Long Weekend T-Shirt',
            'Colour-Block T-Shirt',
          ]),
          bottoms: defineSubCategory('Jeans & Shorts', 'jeans', 'kidswear', [499, 1299], 'denim', 'Denim', [
            'Pull-On Soft Jeans',
            ['Jersey Play Shorts', 'shorts', 'Cotton Jersey'],
          ]),
          sweaters: defineSubCategory('Sweaters', 'sweater', 'kidswear', [699, 1499], 'kids', 'Cotton Knit', [
            'Zig-Zag Knit Sweater',
            'Everyday Cotton Sweater',
          ]),
        },
      },
      special: {
        title: 'Occasions',
        brands: ['Tinkoo'],
        subCategories: {
          kurtas: defineSubCategory('Kurtas', 'kurta', 'kidswear', [699, 1699], 'bright', 'Cotton Silk', [
            'Little Groom Kurta',
            'Striped Puja Kurta',
          ]),
          shirts: defineSubCategory('Shirts', 'shirt', 'kidswear', [599, 1299], 'everyday', 'Cotton', [
            'Checked Party Shirt',
            'Striped Weekend Shirt',
            ['Plain Linen Shirt', 'shirt', 'Linen'],
          ]),
          caps: defineSubCategory('Caps', 'cap', 'trinket', [249, 599], 'kids', 'Cotton', [
            'Sun Cap',
            ['Seaside Hat', 'hat', 'Straw'],
          ]),
        },
      },
    },
  },
  babyessentials: {
    title: 'Baby Essentials',
    categories: {
      clothing: {
        title: 'Baby Clothing',
        brands: ['Laddooz', 'Nanhika'],
        subCategories: {
          rompers: defineSubCategory(
            'Rompers & Bodysuits',
            'romper',
            'babywear',
            [299, 999],
            'kids',
            'Organic Cotton',
            ['Heart Print Romper', 'Snap-Button Bodysuit', 'Pack of 3 Everyday Bodysuits'],
          ),
          woollens: defineSubCategory(
            'Woollens & Socks',
            'sweater',
            'babywear',
            [399, 1199],
            'kids',
            'Merino Blend',
            ['First Winter Sweater', ['Pack of 3 Cosy Socks', 'socks']],
          ),
        },
      },
      care: {
        title: 'Feeding & Bath',
        brands: ['Laddooz', 'Jhoolio'],
        subCategories: {
          feeding: defineSubCategory(
            'Feeding',
            'babyBottle',
            'utility',
            [249, 899],
            'kids',
            'Food-Safe Silicone',
            ['Slow-Flow Feeding Bottle', ['Suction Bowl and Spoon', 'bowl']],
          ),
          bath: defineSubCategory('Bath Time', 'towels', 'textile', [399, 1199], 'kids', 'Bamboo Cotton', [
            'Muslin Bath Towels, Set of 3',
            ['Tear-Free Baby Wash', 'lotion', 'Aloe and Almond', 'beauty'],
            ['Gentle Bath Sponge', 'sponge', 'Cellulose', 'utility'],
            ['First Toothbrush', 'toothbrush', 'Bamboo', 'utility'],
          ]),
        },
      },
    },
  },
  toysandschool: {
    title: 'Toys & School',
    categories: {
      softtoys: {
        title: 'Soft Toys & Dolls',
        brands: ['Toytuk', 'Gubbaroo'],
        subCategories: {
          soft: defineSubCategory('Soft Toys', 'teddy', 'toy', [399, 1799], 'own', 'Plush', [
            'Bholu the Bear',
            ['Gaju the Elephant', 'elephant'],
            ['Minnu the Bunny', 'bunny'],
            ['Lambu the Giraffe', 'giraffe'],
            ['Pingu Singh the Penguin', 'penguin'],
            ['Sapna the Unicorn', 'unicorn'],
            ['Lehar the Whale', 'whale'],
          ]),
          dolls: defineSubCategory('Dolls', 'doll', 'toy', [499, 1299], 'own', 'Lime Wood', [
            'Channapatna Nesting Dolls',
          ]),
        },
      },
      play: {
        title: 'Play & Learn',
        brands: ['Toytuk', 'Pipihari'],
        subCategories: {
          vehicles: defineSubCategory('Vehicles', 'car', 'toy', [249, 1499], 'own', 'Wood', [
            'Family Jeep',
            ['Toy Steam Engine', 'train'],
            ['Fire Brigade Engine', 'fireEngine'],
            ['Farm Tractor', 'tractor'],
            ['Rescue Helicopter', 'helicopter'],
            ['Passenger Plane', 'plane'],
            ['Moon Rocket', 'rocket'],
            ['Delivery Truck', 'truck'],
            ['Bath Time Sailing Boat', 'boat'],
          ]),
          learning: defineSubCategory('Puzzles & Learning', 'puzzle', 'toy', [199, 999], 'own', 'Wood', [
            'Map of India Jigsaw',
            ['Counting Abacus', 'abacus'],
            ['Story Time Book Set', 'books', 'Thick Card'],
            ['Clever Robot Kit', 'robot', 'Recycled Plastic'],
            ['Giant Playing Dice', 'dice'],
            ['Stargazer Telescope', 'telescope', 'Aluminium'],
          ]),
          creatures: defineSubCategory('Dinosaurs', 'tyrannosaur', 'toy', [299, 899], 'kids', 'Soft Vinyl', [
            'Roaring T-Rex',
            ['Long-Neck Dinosaur', 'dinosaur'],
          ]),
          music: defineSubCategory('Music & Art', 'drum', 'toy', [199, 1499], 'own', 'Wood', [
            'Little Drummer Set',
            ['Mini Keyboard', 'keyboard'],
            ['First Guitar', 'guitar'],
            ['Paint Palette', 'palette'],
          ]),
          wheels: defineSubCategory('On Wheels', 'bicycle', 'toy', [1499, 5999], 'own', 'Steel', [
            'First Bicycle with Trainers',
            ['Kick Scooter', 'scooter'],
            ['Rocking Horse', 'rockingHorse', 'Wood'],
            ['Quad Roller Skates', 'rollerSkate', 'Vegan Leather', 'kidsShoes'],
            ['Beginner Skateboard', 'skateboard', 'Maple'],
          ]),
          outdoor: defineSubCategory('Outdoor Games', 'kite', 'toy', [149, 899], 'own', 'Wood', [
            ['Makar Sankranti Kite', 'kite', 'Nylon'],
            ['Gully Cricket Set', 'cricket'],
            ['Size 3 Football', 'football', 'Rubber'],
            ['Badminton Pair', 'badminton', 'Steel'],
            ['Wooden Yo-Yo', 'yoyo'],
          ]),
        },
      },
      school: {
        title: 'School',
        brands: ['Tinkoo', 'Jhoolio'],
        subCategories: {
          bags: defineSubCategory(
            'School Bags',
            'backpack',
            'bag',
            [699, 1899],
            'kids',
            'Recycled Polyester',
            ['Light-Weight School Backpack', 'Nursery Backpack'],
          ),
          lunch: defineSubCategory('Lunch & Stationery', 'lunchbox', 'utility', [199, 799], 'kids', 'Steel', [
            'Compartment Lunch Box',
            ['Jumbo Crayon', 'crayon', 'Wax', 'stationery'],
            ['Chunky Pencil', 'pencil', 'Cedar Wood', 'stationery'],
            ['Safety Scissors', 'scissors', 'Steel', 'stationery'],
            ['First Ruler', 'ruler', 'Steel', 'stationery'],
          ]),
        },
      },
    },
  },
  travelandbedroom: {
    title: 'Travel & Bedroom',
    categories: {
      bedroom: {
        title: 'Bedroom',
        brands: ['Jhoolio', 'Laddooz'],
        subCategories: {
          quilts: defineSubCategory('Bedtime', 'quilt', 'textile', [699, 2499], 'kids', 'Muslin', [
            'Cot Quilt',
            ['Daisy Cushion', 'cushion'],
            ['Wake-Up Clock', 'alarmClock', 'Metal', 'decor'],
          ]),
          tents: defineSubCategory('Play Tents', 'tent', 'toy', [1499, 2999], 'kids', 'Canvas', [
            'Moonlight Play Tent',
            'Jungle Play Tent',
          ]),
        },
      },
      travel: {
        title: 'Travel',
        brands: ['Jhoolio'],
        subCategories: {
          luggage: defineSubCategory(
            'Kids Luggage',
            'trolley',
            'bag',
            [1999, 4499],
            'kids',
            'Polycarbonate',
            ['My First Trolley', 'Weekend Trolley'],
          ),
          extras: defineSubCategory('On the Way', 'pouch', 'bag', [299, 999], 'kids', 'Quilted Nylon', [
            'Nappy Pouch',
            ['Little Umbrella', 'umbrella', 'Pongee', 'trinket'],
            ['Holiday Sun Hat', 'hat', 'Straw', 'trinket'],
            ['Explorer Compass', 'compass', 'Enamelled Brass', 'toy'],
          ]),
        },
      },
    },
  },
};
