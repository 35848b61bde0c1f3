import { watchAddToBasket } from './effects/addToBasket';
import { watchHeaderCart } from './effects/headerCart';

export const watchers = [watchHeaderCart, watchAddToBasket];
