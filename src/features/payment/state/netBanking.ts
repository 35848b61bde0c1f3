import { type PaymentOptionEntry, updateSelectedNetBankDetailsAction } from './paymentDetails';

/** Selects a bank. `via` says where the shopper has chosen it: on the page itself, or in the list of other banks. */
export function selectNetBankAction(
  via: 'ON_PAGE' | 'DROPDOWN',
  code: string,
  banks: readonly PaymentOptionEntry[],
) {
  const bank = banks.find(({ key }) => key === code);
  return updateSelectedNetBankDetailsAction({
    // "Other bank" only opens the list, where the shopper must still choose a bank.
    enablePayNowButton: !!bank && code !== 'OTHER_BANK',
    selectedNetBankCode: bank?.key ?? '',
    selectedNetBankLabel: bank?.value ?? '',
    selectedNetBankVia: bank ? via : '',
  });
}
