/** Stock of products and their sizes. */
import type { Product, Size } from '../catalogue/products';
import { sandboxData } from '../sandboxData';

export const getStock = ({ code, stock }: Size) => (sandboxData.soldOut.has(code) ? 0 : stock);
export const getTotalStock = ({ sizes }: Product) => sizes.reduce((sum, size) => sum + getStock(size), 0);

/** Highest stock at which the app shows that only a few pieces are left. */
export const LOW_STOCK = 3;
