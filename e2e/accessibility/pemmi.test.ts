import { testAccessibility } from './testAccessibility';

testAccessibility('pemmi', 'toysandschool', '410111');
