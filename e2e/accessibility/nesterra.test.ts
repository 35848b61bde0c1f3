import { testAccessibility } from './testAccessibility';

testAccessibility('nesterra', 'livingroom', '310011');
