/** The payment SDKs, as their native sides take calls. A request may hold a card: nothing here is ever logged. */

/** What the bank's page tells, or the UPI plug-in. Any field may be missing. */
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
      /** What the page is sent. */
      post_data: unknown;
      /** The page itself, in place of an address. */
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

export interface PaymentGatewayPort {
  /** `onAnswer` gets JSON: what the bank's page is to be sent stands in `data`. */
  makePayment: (request: PaymentRequest, onAnswer: (answer: string) => void, onError: OnError) => void;
  openCB: (request: BankPageRequest, onError: OnError, onDone: () => void) => void;
  /** Gives the way to stop listening. */
  onBankPage: (listener: (event: BankPageEvent) => void) => () => void;
  makeUPIPayment: (
    request: UpiRequest,
    onError: OnError,
    onSuccess: (answer?: BankPageEvent) => void,
  ) => void;
  intentApps: (onApps: (apps: unknown) => void) => void;
}
