/** State of the strip at the bottom of the home page: an invitation to sign in, or a welcome after the sign-in. */
import { SHOW_LOGIN_PROMPT, SHOW_WELCOME_PROMPT } from '@/config/actionTypes';
import { createSliceWithActions } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';

interface LoginPrompt {
  data: { showWelcomePrompt?: boolean; showLoginPrompt?: boolean };
}

const NO_PROMPT: LoginPrompt = { data: {} };
const replaceData = (_state: LoginPrompt, data: LoginPrompt['data']) => ({ data });

const promptSlice = createSliceWithActions(NO_PROMPT, {
  showWelcomePrompt: [SHOW_WELCOME_PROMPT.START, replaceData],
  hideWelcomePrompt: [SHOW_WELCOME_PROMPT.FULFILLED, replaceData],
  showLoginPrompt: [SHOW_LOGIN_PROMPT.START, replaceData],
  hideLoginPrompt: [SHOW_LOGIN_PROMPT.FULFILLED, replaceData],
});
export const loginOrWelcomePromptReducer = promptSlice.reducer;
export const { showWelcomePrompt, hideWelcomePrompt, showLoginPrompt, hideLoginPrompt } = promptSlice.actions;

export const getLoginOrWelcomePrompt = (state: RootState) => state.loginOrWelcomePromptReducer;

/** Names under which the web shop uses this code. */
export { getLoginOrWelcomePrompt as loginOrWelcomePromptSelector };
