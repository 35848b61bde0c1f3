import { testShop } from './barriers';

testShop('pemmi', 'toysandschool', '410011');
