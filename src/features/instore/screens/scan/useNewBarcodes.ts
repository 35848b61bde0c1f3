import { useEffect, useRef } from 'react';

/**
 * How long the scanner waits after a search before it accepts the next barcode. A barcode must also have been out of
 * view for this time before it is accepted again.
 */
const REPEAT_DELAY_MS = 2000;

/**
 * Passes each barcode in front of the camera to `onNewBarcode` once, although the camera reports it many times a
 * second. `reset` allows the same barcode again at once.
 */
export function useNewBarcodes(
  isCameraOn: boolean,
  isSearching: boolean,
  onNewBarcode: (barcode: string) => void,
) {
  /** Times at which the camera last reported each barcode. */
  const lastSeenAt = useRef(new Map<string, number>());
  const lastSearchEndedAt = useRef(0);

  useEffect(() => {
    if (!isSearching) return;
    return () => {
      lastSearchEndedAt.current = Date.now();
    };
  }, [isSearching]);

  // When the shopper returns from a product's page, the camera still points at the barcode of this product.
  useEffect(() => {
    if (!isCameraOn) return;
    for (const barcode of lastSeenAt.current.keys()) lastSeenAt.current.set(barcode, Date.now());
  }, [isCameraOn]);

  return {
    handleBarcode(barcode: string) {
      const now = Date.now();
      const isNew = now - (lastSeenAt.current.get(barcode) ?? 0) >= REPEAT_DELAY_MS;
      const mustWait = isSearching || now - lastSearchEndedAt.current < REPEAT_DELAY_MS;
      if (isNew && mustWait) return;
      lastSeenAt.current.set(barcode, now);
      if (isNew) onNewBarcode(barcode);
    },
    reset() {
      lastSeenAt.current.clear();
      lastSearchEndedAt.current = 0;
    },
  };
}
