export const AppIconManager = undefined;
