import { testAccessibility } from './testAccessibility';

testAccessibility('torvo', 'urban', '210011');
