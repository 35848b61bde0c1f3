/** Banks, wallets, apps: with whom the shopper pays, once they know how. */
import type { ReactNode } from 'react';
import { Pressable, Text, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { Icon, type IconName } from '@/ui/views/Icon';
import { RadioMark } from '@/ui/views/RadioMark';
import type { PaymentOptionEntry } from '../../state/paymentDetails';

/** They stand for whoever is not in the list. */
const ANY_OTHER = ['OTHER_BANK', 'Others'];

/** Each name has a colour of its own, the same in every list. */
const hueOf = (name: string) => [...name].reduce((hue, letter) => (hue * 31 + letter.charCodeAt(0)) % 360, 7);

function Mark({ option: { key, value }, icon }: { option: PaymentOptionEntry; icon: IconName }) {
  if (ANY_OTHER.includes(key)) {
    return (
      <View style={styles.mark}>
        <Icon name={icon} />
      </View>
    );
  }
  const hue = hueOf(key);
  return (
    <View style={[styles.mark, { backgroundColor: `hsl(${hue}, 50%, 90%)` }]} aria-hidden>
      <Text style={[styles.letter, { color: `hsl(${hue}, 60%, 25%)` }]} allowFontScaling={false}>
        {value.charAt(0).toUpperCase()}
      </Text>
    </View>
  );
}

interface Props {
  title: string;
  options: readonly PaymentOptionEntry[];
  selected?: string;
  onSelect: (key: string) => void;
  /** For options that have no letter of their own. */
  icon: IconName;
  /** Says more of an option, behind its name. */
  noteOf?: (key: string) => ReactNode;
  /** Below the chosen one: what is still to be entered for it. */
  form?: ReactNode;
  /** Those of a row get its key appended. */
  testIDs: Partial<Record<'panel' | 'title' | 'list' | 'row' | 'name' | 'radio', string>>;
}

export function PaymentOptions(props: Props) {
  const { title, options, selected, onSelect, icon, noteOf, form, testIDs } = props;
  const idOf = (part: 'row' | 'name' | 'radio', key: string) => testIDs[part] && `${testIDs[part]}_${key}`;
  return (
    <View testID={testIDs.panel}>
      <Text testID={testIDs.title} style={styles.title} accessibilityRole="header">
        {title}
      </Text>
      <View testID={testIDs.list} accessibilityRole="radiogroup">
        {options.map((option, place) => {
          const { key, value } = option;
          const isSelected = key === selected;
          const description = isSelected ? option.ctaDescription : option.description;
          return (
            <View key={key} testID={idOf('row', key)} style={place > 0 && styles.next}>
              <Pressable
                testID={idOf('radio', key)}
                style={({ pressed }) => [styles.row, pressed && styles.pressed]}
                onPress={() => onSelect(key)}
                accessibilityRole="radio"
                aria-checked={isSelected}
              >
                <RadioMark isSelected={isSelected} />
                <Mark option={option} icon={icon} />
                <Text testID={idOf('name', key)} style={[styles.name, isSelected && styles.chosen]}>
                  {value}
                </Text>
                {noteOf?.(key)}
              </Pressable>
              {!!description && <Text style={styles.description}>{description}</Text>}
              {isSelected && form}
            </View>
          );
        })}
      </View>
    </View>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  title: texts.strong,
  next: { borderTopWidth: 1, borderTopColor: palette.divider },
  row: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 12 },
  pressed: { opacity: 0.6 },
  mark: { width: 32, height: 32, alignItems: 'center', justifyContent: 'center', borderRadius: 8 },
  letter: { fontFamily: typography.fontFamilyBold, fontSize: 16, lineHeight: 22 },
  name: { ...texts.body, flex: 1 },
  chosen: { fontFamily: typography.fontFamilySemibold },
  description: { ...texts.small, paddingBottom: 12 },
}));
