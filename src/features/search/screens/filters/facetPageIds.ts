/** Test ids of a facet's page in the filter dialog. */
export interface FacetPageIds {
  content: string;
  header: string;
  clear: string;
  clearText: string;
  footer: string;
  seeAll: string;
  seeAllText: string;
}

export const COLOR_PAGE: FacetPageIds = {
  content: 'color_slide_filter_filterListContent',
  header: 'color_slide_filter_header',
  clear: 'color_slide_filter_clearAll_click',
  clearText: 'color_slide_filter_clearAll_text',
  footer: 'color_slide_filter_value_list_seeAll_section',
  seeAll: 'color_slide_filter_value_list_seeAll_click',
  seeAllText: 'color_slide_filter_value_list_seeAll_text',
};

export const SIZE_PAGE: FacetPageIds = {
  content: 'size_filter_modal_list_content',
  header: 'size_filter_modal_list_content_header',
  clear: 'size_filter_modal_clearAll_click',
  clearText: 'size_filter_modal_clearAll_text',
  footer: 'size_filter_modal_seeAll_section',
  seeAll: 'size_filter_modal_seeAll_click',
  seeAllText: 'size_filter_modal_seeAll_text',
};

export const SECONDARY_PAGE: FacetPageIds = {
  content: 'secondary_filter_modal_filter_list',
  header: 'secondary_filter_modal_header',
  clear: 'secondary_filter_modal_clearAll_click',
  clearText: 'secondary_filter_modal_clearAll_text',
  footer: 'secondary_filter_modal_seeAll_section',
  seeAll: 'secondary_filter_modal_seeAll_click',
  seeAllText: 'secondary_filter_modal_seeAll_text',
};

export const DISCOUNT_PAGE: FacetPageIds = {
  content: 'discount_price_filter_modal_filter_list',
  header: 'discount_price_filter_modal_filter_list_header',
  clear: 'discount_price_filter_modal_clear_click',
  clearText: 'discount_price_filter_modal_clear_text',
  footer: 'discount_price_filter_seeAllSection',
  seeAll: 'discount_price_filter_seeAll_click',
  seeAllText: 'discount_price_filter_seeAll_text',
};

export const PRICE_PAGE: FacetPageIds = {
  content: 'price_filter_modal_filter_list',
  header: 'price_filter_modal_filter_list_header',
  clear: 'price_filter_modal_clear_click',
  clearText: 'price_filter_modal_clear',
  footer: 'price_filter_modal_seeAllSection',
  seeAll: 'price_filter_modal_seeAll_click',
  seeAllText: 'price_filter_modal_seeAll_text',
};
