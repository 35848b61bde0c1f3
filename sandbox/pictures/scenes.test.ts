import { shops } from '../shops';
import { contrast, inkOn } from './colours';
import { GROUNDS } from './scenes';

test.each(Object.values(shops))('the text on each ground of $name’s banners can be read', (shop) => {
  const faint = GROUNDS.filter((ground) => contrast(inkOn(shop[ground]), shop[ground]) < 4.5);
  expect(faint).toEqual([]);
});
