/** Instalments (EMI): the banks that offer them for this cart, and their plans. */
import { toRecordList } from '@/services/records';
import type { EmiDurationDetails } from './cardForm';

interface Amount {
  value?: number;
}

interface EmiPartnerPlan {
  tenureId?: string;
  /** Number of months. */
  tenure?: number;
  /** Interest in percent per year. */
  rate?: number;
  emiAmount?: Amount;
  emiTotal?: Amount;
}

/** Bank with its plans, as the backend sends it. */
export interface EmiPartnerBank {
  name?: string;
  issuerCode?: string;
  emiPlanList?: { emiPlans?: EmiPartnerPlan[] };
}

export interface EmiPlan {
  tenureId: string;
  tenure: number;
  rate: number;
  /** Amount that the shopper pays each month. */
  emiAmount: number;
  emiTotal: number;
  label: string;
}

export interface EmiBank {
  name: string;
  issuerCode: string;
  emiPlans: EmiPlan[];
}

function toEmiPlan(plan: EmiPartnerPlan): EmiPlan {
  const { tenureId = '', tenure = 0, rate = 0 } = plan;
  const emiAmount = plan.emiAmount?.value ?? 0;
  const label = `${tenure} months - Rs ${emiAmount}/ month`;
  return { tenureId, tenure, rate, emiAmount, emiTotal: plan.emiTotal?.value ?? 0, label };
}

/** Converts the backend's banks for the page. Leaves out banks without a name or a code. */
export const getEmiBankList = (banks: readonly EmiPartnerBank[] | undefined): EmiBank[] =>
  toRecordList(banks).flatMap(({ name, issuerCode, emiPlanList }) => {
    if (!name || !issuerCode) return [];
    return [{ name, issuerCode, emiPlans: toRecordList(emiPlanList?.emiPlans).map(toEmiPlan) }];
  });

/** Converts the chosen instalment plan to the fields that the order request needs. */
export const toEmiDurationDetails = ({ name, issuerCode }: EmiBank, plan: EmiPlan): EmiDurationDetails => ({
  bankName: name,
  bankIdentifier: issuerCode,
  installmentPlanId: plan.tenureId,
  rateOfInterest: plan.rate,
  tenure: plan.tenure,
  installmentAmount: plan.emiAmount,
  installmentTotalAmount: plan.emiTotal,
});

/** Names under which the web shop uses this code. */
export { toEmiDurationDetails as getSelectedEmiDurationDetails };
