import { testShop } from './barriers';

testShop('nesterra', 'livingroom', '310011');
