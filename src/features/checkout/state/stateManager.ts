/** Puts checkout and basket back to a known step, from code that stands outside every screen. */
import type { Store, UnknownAction } from 'redux';
import { resetAppliedBankOfferStateAction } from '@/features/payment/state/bankOffers';
import { resetEncodedHtmlAction } from '@/features/payment/state/paymentDetails';
import { logFailure, logInfo } from '@/platform/log';
import { removeItem } from '@/services/storage';
import type { RootState } from '@/shell/store/reducers';
import { updateConceptState } from './page';
import { AFTER_ORDER_RESETS, CHOICE_RESETS, PAGE_RESETS, STEP_RESETS } from './resets';
import { hideShippingSectionAction } from './shipping';
import { updateGcCheckoutStateAction, updateUserCheckoutStateAction } from './steps';

const LOG_PREFIX = '[StateManager]';
const CHECKOUT_LOG_PREFIX = '[StateManager.Checkout]';

export function createStateManager(store: Pick<Store<RootState>, 'dispatch' | 'getState'>) {
  /** A step that fails ends its own list only: a list within a list reports for itself. */
  const runner = (failure: string, steps: readonly (UnknownAction | (() => void))[]) => () => {
    try {
      for (const step of steps) {
        if (typeof step === 'function') step();
        else store.dispatch(step);
      }
    } catch (error) {
      logFailure(failure, error);
    }
  };

  /** Whoever finishes an order has to know when that failed. */
  const reporting = (failure: string, work: () => Promise<void>) => async () => {
    try {
      await work();
    } catch (error) {
      logFailure(failure, error);
      throw error;
    }
  };

  const resetToCart = runner('[StateManager.Cart] Failed to reset to cart state:', [
    updateUserCheckoutStateAction(1),
    updateGcCheckoutStateAction(1),
  ]);
  const resetToInitial = runner(`${CHECKOUT_LOG_PREFIX} Failed to reset to initial state:`, STEP_RESETS);
  const setToShipping = runner(`${CHECKOUT_LOG_PREFIX} Failed to set shipping state:`, [
    updateUserCheckoutStateAction(2),
    updateGcCheckoutStateAction(2),
  ]);
  const resetCheckoutFlowOnly = runner(`${CHECKOUT_LOG_PREFIX} Failed during complete checkout flow reset:`, [
    resetToInitial,
    ...PAGE_RESETS,
    hideShippingSectionAction(),
    ...CHOICE_RESETS,
    resetEncodedHtmlAction(),
    resetAppliedBankOfferStateAction(),
  ]);
  const resetForOrderCompletion = reporting(
    `${CHECKOUT_LOG_PREFIX} Failed to reset checkout page state:`,
    async () => {
      await removeItem('_kvnub');
      for (const step of AFTER_ORDER_RESETS) store.dispatch(step);
    },
  );

  const getCurrentState = () => {
    const { userCheckoutState, gcCheckoutState } = store.getState().checkout;
    return { userCheckoutState: userCheckoutState || 0, gcCheckoutState };
  };

  return {
    getGlobalState: store.getState,
    /** Names only: the slices hold tokens, addresses and card numbers. */
    logGlobalState() {
      const state = store.getState();
      logInfo(`${LOG_PREFIX} Global state:`, Object.keys(state));
      return state;
    },
    resetAll: reporting(`${LOG_PREFIX} Failed to reset all states:`, resetForOrderCompletion),

    Checkout: {
      resetToInitial,
      setUserCheckoutState: (step: number) =>
        runner(`${CHECKOUT_LOG_PREFIX} Failed to set user checkout state to ${step}:`, [
          updateUserCheckoutStateAction(step),
        ])(),
      setToShipping,
      setToPayment: runner(`${CHECKOUT_LOG_PREFIX} Failed to set payment state:`, [
        updateUserCheckoutStateAction(3),
        updateGcCheckoutStateAction(2),
      ]),
      resetForShippingEntry: (concept?: string) =>
        runner(`${CHECKOUT_LOG_PREFIX} Failed during shipping entry reset:`, [
          setToShipping,
          ...PAGE_RESETS,
          ...CHOICE_RESETS,
          updateUserCheckoutStateAction(2),
          ...(concept ? [updateConceptState(concept)] : []),
        ])(),
      handleErrorRecovery: runner(`${CHECKOUT_LOG_PREFIX} Failed during error recovery:`, [
        resetCheckoutFlowOnly,
        resetToCart,
      ]),
      resetForOrderCompletion,
      resetCheckoutFlowOnly,
      handleOrderCompletion: reporting(
        `${CHECKOUT_LOG_PREFIX} Failed during order completion cleanup:`,
        resetForOrderCompletion,
      ),
      getCurrentState,
      logCurrentState() {
        const state = getCurrentState();
        logInfo(`${CHECKOUT_LOG_PREFIX} Current state:`, state);
        return state;
      },
    },

    Cart: { resetToCart },
  };
}
