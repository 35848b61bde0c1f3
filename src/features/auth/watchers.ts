import { watchLogout } from './effects/logout';
import { watchCodeCheck, watchSignInCodeRequest } from './effects/mobileLogin';
import { watchCheckEmail, watchRegisterNewUser } from './effects/registration';
import { syncUserWithSession, watchUser } from './effects/user';
import { webWatchers } from './effects/webFlows';

export const watchers = [
  watchSignInCodeRequest,
  watchCodeCheck,
  watchCheckEmail,
  watchRegisterNewUser,
  watchUser,
  watchLogout,
  ...webWatchers,
  syncUserWithSession,
];
