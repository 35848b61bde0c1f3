/** How many there are. */
import type { Product, Size } from '../catalogue/products';
import { world } from '../world';

export const inStock = ({ code, stock }: Size) => (world.soldOut.has(code) ? 0 : stock);
export const allInStock = ({ sizes }: Product) => sizes.reduce((sum, size) => sum + inStock(size), 0);

/** Up to this many, the shopper is told to hurry. */
export const FEW = 3;
