/** What has been entered to pay by card. It leaves the store as soon as the payment ends, and is kept nowhere else. */

export interface CardFormRecord {
  formType: 'NEW_CARD' | 'FRESH_CARD';
  cardType: 'CREDIT_CARD' | 'DEBIT_CARD';
  cardIssuer: string;
  cardNumber: string;
  cardHolderName: string;
  /** "MM/YY". */
  expiryDate: string;
  cardCvv: string;
  saveCardStatus: boolean;
}

export interface SavedCardForm {
  formType: 'SAVED_CARD';
  paymentInfoId: string;
  subscriptionId: string;
  ccvv: string;
}

/** The plan of the bank that the shopper has chosen. */
export interface EmiDurationDetails {
  bankName: string;
  bankIdentifier: string;
  installmentPlanId: string;
  rateOfInterest: number;
  tenure: number;
  installmentAmount: number;
  installmentTotalAmount: number;
}

export interface EmiForm extends Omit<CardFormRecord, 'formType'>, EmiDurationDetails {
  formType: 'EMI';
  /** The plan's id, as the gateway knows it. */
  emiDuration: string;
}

export type CardForm = CardFormRecord | SavedCardForm | EmiForm;
