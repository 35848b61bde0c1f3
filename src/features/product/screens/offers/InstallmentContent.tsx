/** Lets the shopper choose a bank, and shows the duration and interest of its instalment plans. */
import { useState } from 'react';
import { Pressable, ScrollView, Text, View } from 'react-native';
import { toList } from '@/services/records';
import { createStyles } from '@/ui/theme';
import { BottomSheet } from '@/ui/views/BottomSheet';
import { Icon } from '@/ui/views/Icon';
import { IconButton } from '@/ui/views/IconButton';
import type { EmiPlanResponse } from '../../state/offers';

type Bank = NonNullable<EmiPlanResponse['emiPartnerBankList']>[number];

const CHOOSE_BANK_TEXT = 'Choose your credit card issuing bank';

function BankList({
  banks,
  onChoose,
  onClose,
}: {
  banks: readonly Bank[];
  onChoose: (bank: Bank) => void;
  onClose: () => void;
}) {
  return (
    <BottomSheet
      title={CHOOSE_BANK_TEXT}
      header={{ heading: null, closeButton: <IconButton icon="close" label="Close" onPress={onClose} /> }}
      onClose={onClose}
    >
      <View testID="pdp_emiDialog_installmentContent_bankSelection_section" style={styles.list}>
        {banks.map((bank, index) => (
          <Pressable
            key={index}
            testID="pdp_emiDialog_installmentContent_bankSelection_container"
            accessibilityRole="button"
            onPress={() => {
              onClose();
              onChoose(bank);
            }}
            style={({ pressed }) => [styles.bank, pressed && styles.pressed]}
          >
            <Text style={styles.text}>{bank.name}</Text>
          </Pressable>
        ))}
      </View>
    </BottomSheet>
  );
}

const PlanTableRow = ({
  cells,
  isHeader,
  isShaded,
}: {
  cells: string[];
  isHeader?: boolean;
  isShaded: boolean;
}) => (
  <View
    testID="pdp_emiDialog_installmentContent_emiInformation_section"
    style={[styles.line, isShaded && styles.shaded]}
  >
    {cells.map((cell) => (
      <Text key={cell} style={[styles.text, styles.cell, isHeader && styles.bold]}>
        {cell}
      </Text>
    ))}
  </View>
);

export function InstallmentContent({ banks }: { banks: readonly Bank[] }) {
  const [chosenBank, setChosenBank] = useState<Bank>();
  const [isListOpen, setListOpen] = useState(false);
  const plans = chosenBank?.emiPlanList?.emiPlans;
  return (
    <ScrollView
      testID="pdp_emiDialog_installmentContent_main_container"
      contentContainerStyle={styles.content}
    >
      <Text testID="pdp_emiDialog_installmentContent_description_body" style={styles.text}>
        Available on listed bank credit cards. Pay easy monthly installments instead of lump-sum amount. Find
        suitable EMI option below and choose same option at payments step while placing the order.
      </Text>
      <Text testID="pdp_emiDialog_installmentContent_chooseCredit_text" style={[styles.text, styles.bold]}>
        {CHOOSE_BANK_TEXT}
      </Text>
      <Pressable
        testID="pdp_emiDialog_installmentContent_dropDown_container"
        accessibilityRole="button"
        onPress={() => setListOpen(true)}
        style={({ pressed }) => [styles.choice, chosenBank && styles.chosen, pressed && styles.pressed]}
      >
        <Text
          testID="pdp_emiDialog_installmentContent_dropDown_selectedBank_text"
          style={[styles.text, styles.cell]}
          numberOfLines={1}
        >
          {chosenBank?.name ?? 'Bank Name'}
        </Text>
        <View style={styles.down}>
          <Icon name="chevron" size={20} />
        </View>
      </Pressable>
      {plans && (
        <View>
          <PlanTableRow cells={['Duration', 'Interest']} isHeader isShaded />
          {toList(plans).map(({ tenure, rate }, index) => (
            <PlanTableRow
              key={index}
              cells={[`${tenure} months`, `${rate}% per annum`]}
              isShaded={index % 2 === 1}
            />
          ))}
        </View>
      )}
      {isListOpen && <BankList banks={banks} onChoose={setChosenBank} onClose={() => setListOpen(false)} />}
    </ScrollView>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  content: { padding: 16, gap: 16 },
  text: texts.body,
  bold: texts.strong,
  choice: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    borderBottomWidth: 2,
    borderBottomColor: palette.common.greyLine,
  },
  chosen: { borderBottomColor: palette.primary.main },
  down: { transform: [{ rotate: '90deg' }] },
  pressed: { opacity: 0.6 },
  line: { flexDirection: 'row', gap: 16, paddingHorizontal: 16, paddingVertical: 12 },
  shaded: { backgroundColor: palette.common.hoverColor },
  cell: { flex: 1 },
  list: { paddingHorizontal: 16, paddingBottom: 16 },
  bank: { minHeight: 52, justifyContent: 'center', borderTopWidth: 1, borderTopColor: palette.divider },
}));
