/** The whole cart as the services answer it, as far as the app reads it. Any field may be missing. */
import type { CartSummary } from './headerCart';

export interface CartAnswer extends CartSummary {
  entries?: { product?: { code?: string }; quantity?: number }[];
}
