/**
 * Types for the assortment of a shop: its departments contain categories, and these contain sub-categories with
 * products.
 */
import type { Drawing } from '../images/drawings';
import type { COLOUR_GROUPS, PRODUCT_KINDS } from './kinds';

/** A product of a sub-category: its name, and the properties in which it differs from the others. */
export type StyleSpec = readonly [
  name: string,
  drawing?: Drawing,
  material?: string,
  kind?: keyof typeof PRODUCT_KINDS,
];

/** Defines a sub-category, such as "Kurtas", with its products and the properties that they share. */
export const defineSubCategory = (
  title: string,
  drawing: Drawing,
  kind: keyof typeof PRODUCT_KINDS,
  priceRange: readonly [min: number, max: number],
  colourGroup: keyof typeof COLOUR_GROUPS,
  material: string,
  styles: readonly (string | StyleSpec)[],
) => ({ title, drawing, kind, priceRange, colourGroup, material, styles });
export type SubCategorySpec = ReturnType<typeof defineSubCategory>;

/** Departments, categories and sub-categories of a shop. Their keys form IDs such as `women-ethnic-kurtas`. */
export type Assortment = Record<
  string,
  {
    title: string;
    categories: Record<
      string,
      { title: string; brands: readonly string[]; subCategories: Record<string, SubCategorySpec> }
    >;
  }
>;
