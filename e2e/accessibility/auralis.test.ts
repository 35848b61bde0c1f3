import { testAccessibility } from './testAccessibility';

testAccessibility('auralis', 'women', '110111');
