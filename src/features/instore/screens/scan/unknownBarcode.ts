export const UNKNOWN_BARCODE =
  'This is either an invalid barcode or a store exclusive product. Please try with a different product or reach out to the store staff for help';
