/** Requests to the payment SDKs, and their events. Never log them, because they may contain card data. */

/** An event of the bank's page or of the UPI SDK. Any field may be missing. */
export interface BankPageEvent {
  eventType?: string;
  txnid?: string;
  error_Message?: string;
}

export interface PaymentRequest {
  txnId: string;
  amount: string;
  [field: string]: unknown;
}

export interface BankPageRequest {
  payu_payment_params: {
    key: string;
    transaction_id: string;
    cb_config: {
      url: string;
      /** Data that is sent to the page. */
      post_data: unknown;
      /** HTML of the page. If it's set, `url` isn't used. */
      html_data?: string;
      [setting: string]: unknown;
    };
  };
}

export interface UpiRequest {
  payu_payment_params: {
    transaction_id?: string;
    amount?: string;
    post_url?: string;
    [field: string]: unknown;
  };
}

type OnError = (error?: { message?: string }) => void;

export interface PaymentSdk {
  /** Calls `onResponse` with a JSON string. Its field `data` must be passed to `openCB` as `post_data`. */
  makePayment: (request: PaymentRequest, onResponse: (response: string) => void, onError: OnError) => void;
  openCB: (request: BankPageRequest, onError: OnError, onDone: () => void) => void;
  /** Returns a function that removes the listener. */
  onBankPage: (listener: (event: BankPageEvent) => void) => () => void;
  makeUPIPayment: (request: UpiRequest, onError: OnError, onSuccess: (event?: BankPageEvent) => void) => void;
  intentApps: (onApps: (apps: unknown) => void) => void;
}
