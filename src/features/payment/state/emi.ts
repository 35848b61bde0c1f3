/** Instalments: which banks lend the money for this cart, and on what terms. */
import { toRecordList } from '@/services/records';
import type { EmiDurationDetails } from './cardForm';

interface Amount {
  value?: number;
}

/** As the services list them. */
export interface EmiPartnerBank {
  name?: string;
  issuerCode?: string;
  emiPlanList?: {
    emiPlans?: {
      tenureId?: string;
      /** Months. */
      tenure?: number;
      /** Percent a year. */
      rate?: number;
      emiAmount?: Amount;
      emiTotal?: Amount;
    }[];
  };
}

export interface EmiPlan {
  tenureId: string;
  tenure: number;
  rate: number;
  /** A month. */
  emiAmount: number;
  emiTotal: number;
  label: string;
}

export interface EmiBank {
  name: string;
  issuerCode: string;
  emiPlans: EmiPlan[];
}

export const getEmiBankList = (banks: readonly EmiPartnerBank[] | undefined): EmiBank[] =>
  toRecordList(banks).flatMap(({ name, issuerCode, emiPlanList }) => {
    if (!name || !issuerCode) return [];
    const emiPlans = toRecordList(emiPlanList?.emiPlans).map((plan): EmiPlan => {
      const { tenureId = '', tenure = 0, rate = 0 } = plan;
      const emiAmount = plan.emiAmount?.value ?? 0;
      const label = `${tenure} months - Rs ${emiAmount}/ month`;
      return { tenureId, tenure, rate, emiAmount, emiTotal: plan.emiTotal?.value ?? 0, label };
    });
    return [{ name, issuerCode, emiPlans }];
  });

/** What the order says of the chosen plan. */
export const getSelectedEmiDurationDetails = (
  { name, issuerCode }: EmiBank,
  plan: EmiPlan,
): EmiDurationDetails => ({
  bankName: name,
  bankIdentifier: issuerCode,
  installmentPlanId: plan.tenureId,
  rateOfInterest: plan.rate,
  tenure: plan.tenure,
  installmentAmount: plan.emiAmount,
  installmentTotalAmount: plan.emiTotal,
});
