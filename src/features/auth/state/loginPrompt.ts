/** State of the strip at the bottom of the home page: an invitation to sign in, or a welcome after the sign-in. */
import { SHOW_LOGIN_PROMPT, SHOW_WELCOME_PROMPT } from '@/config/actionTypes';
import { createSliceWithActions } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';

interface LoginPrompt {
  data: { showWelcomePrompt?: boolean; showLoginPrompt?: boolean };
}

const NO_PROMPT: LoginPrompt = { data: {} };
const setPrompt = (_state: LoginPrompt, data: LoginPrompt['data']) => ({ data });

const prompt = createSliceWithActions(NO_PROMPT, {
  showWelcomePrompt: [SHOW_WELCOME_PROMPT.START, setPrompt],
  hideWelcomePrompt: [SHOW_WELCOME_PROMPT.FULFILLED, setPrompt],
  showLoginPrompt: [SHOW_LOGIN_PROMPT.START, setPrompt],
  hideLoginPrompt: [SHOW_LOGIN_PROMPT.FULFILLED, setPrompt],
});
export const loginOrWelcomePromptReducer = prompt.reducer;
export const { showWelcomePrompt, hideWelcomePrompt, showLoginPrompt, hideLoginPrompt } = prompt.actions;

export const loginOrWelcomePromptSelector = (state: RootState) => state.loginOrWelcomePromptReducer;
