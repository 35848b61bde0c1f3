import { watchLogout } from './effects/logout';
import { watchMobileEmailVerifyOtp, watchMobileLogin } from './effects/mobileLogin';
import { watchCheckEmail, watchRegisterNewUser } from './effects/registration';
import { syncUserWithSession, watchUser } from './effects/user';
import { webWatchers } from './effects/webFlows';

export const watchers = [
  watchMobileLogin,
  watchMobileEmailVerifyOtp,
  watchCheckEmail,
  watchRegisterNewUser,
  watchUser,
  watchLogout,
  ...webWatchers,
  syncUserWithSession,
];
