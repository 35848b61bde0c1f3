/** In one file for the browser: whatever two late files share, the app's first load would bring. */
export { default as Membership } from './Membership';
export { default as MembershipSheet } from './MembershipSheet';
