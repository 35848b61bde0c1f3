/** Card details that the shopper has entered. They are removed from the store after the payment, and never saved. */

export interface CardFormRecord {
  formType: 'NEW_CARD' | 'FRESH_CARD';
  cardType: 'CREDIT_CARD' | 'DEBIT_CARD';
  cardIssuer: string;
  cardNumber: string;
  cardHolderName: string;
  /** Month and year, for example "08/27". */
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

/** Instalment plan that the shopper has chosen, with its bank. */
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
  /** ID of the plan at the payment gateway. */
  emiDuration: string;
}

export type CardForm = CardFormRecord | SavedCardForm | EmiForm;
