import { type PaymentOptionEntry, updateSelectedNetBankDetailsAction } from './paymentDetails';

/** `via`: a row of the page, or the list of all the others. */
export function selectNetBank(
  via: 'ON_PAGE' | 'DROPDOWN',
  code: string,
  banks: readonly PaymentOptionEntry[],
) {
  const bank = banks.find(({ key }) => key === code);
  return updateSelectedNetBankDetailsAction({
    // "Other bank" is none yet.
    enablePayNowButton: !!bank && code !== 'OTHER_BANK',
    selectedNetBankCode: bank?.key ?? '',
    selectedNetBankLabel: bank?.value ?? '',
    selectedNetBankVia: bank ? via : '',
  });
}
