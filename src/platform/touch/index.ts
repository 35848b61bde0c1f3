/** A phone leaves a touch to what it began on by itself. */
export const watchTouches = () => {};
