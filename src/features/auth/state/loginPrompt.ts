/** The strip at the foot of the home page: an invitation to sign in, or a welcome after it. */

import { SHOW_LOGIN_PROMPT, SHOW_WELCOME_PROMPT } from '@/config/actionTypes';
import { actionSlice } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';

interface LoginPrompt {
  data: { showWelcomePrompt?: boolean; showLoginPrompt?: boolean };
}

const NO_PROMPT: LoginPrompt = { data: {} };
const replace = (_state: LoginPrompt, data: LoginPrompt['data']) => ({ data });

const prompt = actionSlice(NO_PROMPT, {
  showWelcomePrompt: [SHOW_WELCOME_PROMPT.START, replace],
  hideWelcomePrompt: [SHOW_WELCOME_PROMPT.FULFILLED, replace],
  showLoginPrompt: [SHOW_LOGIN_PROMPT.START, replace],
  hideLoginPrompt: [SHOW_LOGIN_PROMPT.FULFILLED, replace],
});
export const loginOrWelcomePromptReducer = prompt.reducer;
export const { showWelcomePrompt, hideWelcomePrompt, showLoginPrompt, hideLoginPrompt } = prompt.actions;

export const loginOrWelcomePromptSelector = (state: RootState) => state.loginOrWelcomePromptReducer;
