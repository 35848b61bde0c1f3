import { useState } from 'react';
import { Pressable, Text, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { DrawerSheet } from '@/features/basket/screens/drawers/DrawerSheet';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { Button } from '@/ui/views/Button';
import { CheckboxIcon } from '@/ui/views/CheckboxIcon';
import type { CarryBag } from '../../state/basket';
import { instoreAddCarryBagToBasket, instoreAddCarryBagToBasketInit } from '../../state/requests';

interface QuantityButtonProps {
  sign: '−' | '+';
  label: string;
  onPress: () => void;
}

const QuantityButton = ({ sign, label, onPress }: QuantityButtonProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={label}
    onPress={onPress}
    style={({ pressed }) => [styles.step, pressed && styles.pressed]}
  >
    <Text style={styles.sign}>{sign}</Text>
  </Pressable>
);

interface CarryBagRowProps {
  bag: CarryBag;
  quantity: number;
  onChange: (quantity: number) => void;
}

function CarryBagRow({ bag: { size = '', dimension, price }, quantity, onChange }: CarryBagRowProps) {
  const isSelected = quantity > 0;
  return (
    <View style={styles.bag}>
      <Pressable
        role="checkbox"
        aria-checked={isSelected}
        accessibilityLabel={size}
        onPress={() => onChange(isSelected ? 0 : 1)}
        style={({ pressed }) => [styles.choice, pressed && styles.pressed]}
      >
        <CheckboxIcon isChecked={isSelected} />
        <View style={styles.texts}>
          <Text style={isSelected ? styles.strong : styles.text}>{size}</Text>
          {!!dimension && <Text style={styles.dimension}>{dimension}</Text>}
        </View>
      </Pressable>
      {isSelected && (
        <View style={styles.stepper}>
          <QuantityButton sign="−" label={`Remove one ${size} bag`} onPress={() => onChange(quantity - 1)} />
          <Text style={styles.strong}>{String(quantity).padStart(2, '0')}</Text>
          <QuantityButton sign="+" label={`Add one ${size} bag`} onPress={() => onChange(quantity + 1)} />
        </View>
      )}
      <Text style={styles.price}>₹{price}</Text>
    </View>
  );
}

interface Props {
  bags: readonly CarryBag[];
  onSkip: () => void;
  onClose: () => void;
}

export function ExtraCarryBagDrawer({ bags, onSkip, onClose }: Props) {
  const dispatch = useDispatch();
  const [quantities, setQuantities] = useState<Readonly<Record<string, number>>>({});
  const selectedBags = bags
    .map(({ code }) => ({ itemID: code, quantity: quantities[code] ?? 0 }))
    .filter(({ quantity }) => quantity > 0);
  const addBags = () => {
    onClose();
    dispatch(instoreAddCarryBagToBasketInit());
    dispatch(instoreAddCarryBagToBasket({ items: selectedBags }));
  };
  const buttons = (
    <View style={styles.buttons}>
      <View style={styles.button}>
        <Button outlined label="Skip" onPress={onSkip} />
      </View>
      <View style={styles.button}>
        <Button label="Add & Proceed" disabled={selectedBags.length === 0} onPress={addBags} />
      </View>
    </View>
  );
  return (
    <DrawerSheet title="Do you want to add a carry bag?" onClose={onClose} foot={buttons}>
      <View>
        {bags.map((bag) => (
          <CarryBagRow
            key={bag.code}
            bag={bag}
            quantity={quantities[bag.code] ?? 0}
            onChange={(quantity) => setQuantities((previous) => ({ ...previous, [bag.code]: quantity }))}
          />
        ))}
      </View>
    </DrawerSheet>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  bag: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderTopWidth: 1,
    borderTopColor: palette.divider,
  },
  choice: { flex: 1, minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 12 },
  pressed: { opacity: 0.6 },
  texts: { flex: 1 },
  text: texts.body,
  strong: texts.strong,
  dimension: { ...texts.strong, fontSize: 12, lineHeight: 18, color: statusColors.good },
  stepper: { flexDirection: 'row', alignItems: 'center' },
  step: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  sign: texts.heading,
  price: { ...texts.strong, minWidth: 36, textAlign: 'right' },
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flexGrow: 1 },
}));
