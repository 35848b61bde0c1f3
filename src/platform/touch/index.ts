/** A phone leaves a touch to what it began on, whatever comes up meanwhile. */
export const watchTouches = () => {};
export const betweenTouches = (then: () => void) => then();
