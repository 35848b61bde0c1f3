import { testShop } from './barriers';

testShop('auralis', 'women', '110011');
