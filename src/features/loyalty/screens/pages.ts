/**
 * Exports both components that are loaded on demand from one file. If each had its own file, the browser build would
 * move the code that they share into the app's first load.
 */
export { default as Membership } from './Membership';
export { default as MembershipSheet } from './MembershipSheet';
