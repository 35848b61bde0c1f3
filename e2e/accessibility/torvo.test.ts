import { testShop } from './barriers';

testShop('torvo', 'urban', '210011');
