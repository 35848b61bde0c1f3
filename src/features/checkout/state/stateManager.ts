/**
 * Resets the checkout from code outside the screens. The app only uses `handleErrorRecovery`, when the shopper leaves an
 * error dialog. The other functions are here for the web shop. After an order, the app uses
 * `effects/resetAfterOrder.ts`.
 */
import type { Store, UnknownAction } from 'redux';
import { resetAppliedBankOfferStateAction } from '@/features/payment/state/bankOffers';
import { resetEncodedHtmlAction } from '@/features/payment/state/paymentDetails';
import { logFailure, logInfo } from '@/platform/log';
import { removeStoredValue } from '@/services/storage';
import type { RootState } from '@/shell/store/reducers';
import { updateConceptState } from './page';
import { AFTER_ORDER_RESETS, CHOICE_RESETS, PAGE_RESETS, STEP_RESETS } from './resets';
import { hideShippingSectionAction } from './shipping';
import { CHECKOUT_STEP, GIFT_CARD_STEP, updateCheckoutStep, updateGiftCardStep } from './steps';

const LOG_PREFIX = '[StateManager]';
const CHECKOUT_LOG_PREFIX = '[StateManager.Checkout]';

export function createStateManager(store: Pick<Store<RootState>, 'dispatch' | 'getState'>) {
  /**
   * Creates a reset function. It dispatches actions and calls other reset functions, one after the other. If an action
   * fails, it logs the error and skips the rest. A failed reset inside another one only skips its own steps.
   */
  const createReset = (errorText: string, steps: readonly (UnknownAction | (() => void))[]) => () => {
    try {
      for (const step of steps) {
        if (typeof step === 'function') step();
        else store.dispatch(step);
      }
    } catch (error) {
      logFailure(errorText, error);
    }
  };

  /**
   * Makes a reset function log its errors. It still throws them, because its caller must know that the order isn't
   * completed.
   */
  const createThrowingReset = (errorText: string, reset: () => Promise<void>) => async () => {
    try {
      await reset();
    } catch (error) {
      logFailure(errorText, error);
      throw error;
    }
  };

  const resetToCart = createReset('[StateManager.Cart] Failed to reset to cart state:', [
    updateCheckoutStep(CHECKOUT_STEP.BASKET),
    updateGiftCardStep(GIFT_CARD_STEP.BASKET),
  ]);
  const resetToInitial = createReset(`${CHECKOUT_LOG_PREFIX} Failed to reset to initial state:`, STEP_RESETS);
  const setToShipping = createReset(`${CHECKOUT_LOG_PREFIX} Failed to set shipping state:`, [
    updateCheckoutStep(CHECKOUT_STEP.SHIPPING),
    updateGiftCardStep(GIFT_CARD_STEP.PAYMENT),
  ]);
  const resetCheckoutFlowOnly = createReset(
    `${CHECKOUT_LOG_PREFIX} Failed during complete checkout flow reset:`,
    [
      resetToInitial,
      ...PAGE_RESETS,
      hideShippingSectionAction(),
      ...CHOICE_RESETS,
      resetEncodedHtmlAction(),
      resetAppliedBankOfferStateAction(),
    ],
  );
  const resetForOrderCompletion = createThrowingReset(
    `${CHECKOUT_LOG_PREFIX} Failed to reset checkout page state:`,
    async () => {
      await removeStoredValue('_kvnub');
      for (const action of AFTER_ORDER_RESETS) store.dispatch(action);
    },
  );

  const getCurrentState = () => {
    const { userCheckoutState, gcCheckoutState } = store.getState().checkout;
    return { userCheckoutState: userCheckoutState || 0, gcCheckoutState };
  };

  return {
    getGlobalState: store.getState,
    /** Logs only the names of the slices, because the slices contain tokens, addresses and card numbers. */
    logGlobalState() {
      const state = store.getState();
      logInfo(`${LOG_PREFIX} Global state:`, Object.keys(state));
      return state;
    },
    resetAll: createThrowingReset(`${LOG_PREFIX} Failed to reset all states:`, resetForOrderCompletion),

    Checkout: {
      resetToInitial,
      setUserCheckoutState: (step: number) =>
        createReset(`${CHECKOUT_LOG_PREFIX} Failed to set user checkout state to ${step}:`, [
          updateCheckoutStep(step),
        ])(),
      setToShipping,
      setToPayment: createReset(`${CHECKOUT_LOG_PREFIX} Failed to set payment state:`, [
        updateCheckoutStep(CHECKOUT_STEP.PAYMENT),
        updateGiftCardStep(GIFT_CARD_STEP.PAYMENT),
      ]),
      resetForShippingEntry: (concept?: string) =>
        createReset(`${CHECKOUT_LOG_PREFIX} Failed during shipping entry reset:`, [
          setToShipping,
          ...PAGE_RESETS,
          ...CHOICE_RESETS,
          updateCheckoutStep(CHECKOUT_STEP.SHIPPING),
          ...(concept ? [updateConceptState(concept)] : []),
        ])(),
      handleErrorRecovery: createReset(`${CHECKOUT_LOG_PREFIX} Failed during error recovery:`, [
        resetCheckoutFlowOnly,
        resetToCart,
      ]),
      resetForOrderCompletion,
      resetCheckoutFlowOnly,
      handleOrderCompletion: createThrowingReset(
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
