/**
 * Exports both lazy components from one file. With two lazy files, the browser build would put the code that they share
 * into the app's first load.
 */
export { default as Membership } from './Membership';
export { default as MembershipSheet } from './MembershipSheet';
