import type { ComponentProps } from 'react';
import { ActivityIndicator, Pressable, Text, View } from 'react-native';
import { createStyles, theme } from '@/ui/theme';
import { cornerRadius } from '@/ui/theme/brand';
import { RadioIcon } from '@/ui/views/RadioIcon';
import { TextField } from '@/ui/views/TextField';
import { capitalizeWords, type NewAddress } from './newAddress';

/** Text field of the new-address form. `name` becomes a part of its test ids. */
export const AddressField = ({ name, ...field }: ComponentProps<typeof TextField> & { name: string }) => (
  <View testID={`shipping_address_form_${name}_container`}>
    <TextField
      returnKeyType="done"
      {...field}
      testID={`shipping_address_form_${name}_input`}
      labelTestID={`shipping_address_form_${name}_label`}
    />
  </View>
);

interface ReadOnlyFieldProps {
  name: 'city' | 'state';
  label: string;
  placeholder: string;
  value?: string;
  isLookingUp: boolean;
}

/** Field that the shopper can't edit, because its value is looked up with the pincode. */
export const ReadOnlyField = ({ isLookingUp, value, ...field }: ReadOnlyFieldProps) => (
  <AddressField {...field} value={capitalizeWords(value)} readOnly autoComplete="off">
    {isLookingUp && (
      <ActivityIndicator
        testID={`shipping_address_form_${field.name}_loader`}
        color={theme.palette.text.primary}
        aria-hidden
      />
    )}
  </AddressField>
);

interface AddressTypePickerProps {
  chosen: NewAddress['addressType'];
  onChoose: (type: NewAddress['addressType']) => void;
}

export const AddressTypePicker = ({ chosen, onChoose }: AddressTypePickerProps) => (
  <View testID="shipping_address_form_address_type_container" style={styles.group}>
    <Text testID="shipping_address_form_address_type_label" style={styles.title}>
      Address Type <Text style={styles.optional}>(Optional)</Text>
    </Text>
    <View style={styles.types} accessibilityRole="radiogroup" accessibilityLabel="Address Type">
      {(['Home', 'Office'] as const).map((type) => (
        <Pressable
          key={type}
          testID={`shipping_address_form_address_type_${type.toLowerCase()}`}
          style={({ pressed }) => [styles.type, type === chosen && styles.chosen, pressed && styles.pressed]}
          onPress={() => onChoose(type)}
          accessibilityRole="radio"
          aria-checked={type === chosen}
        >
          <RadioIcon isSelected={type === chosen} />
          <Text style={styles.text}>{type}</Text>
        </Pressable>
      ))}
    </View>
  </View>
);

const styles = createStyles(({ palette, texts }) => ({
  group: { gap: 10 },
  title: texts.strong,
  optional: texts.secondary,
  types: { flexDirection: 'row', gap: 12 },
  type: {
    flex: 1,
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 14,
    borderWidth: 1.5,
    borderRadius: cornerRadius,
    borderColor: palette.common.lightSage,
  },
  chosen: { borderColor: palette.primary.main },
  pressed: { opacity: 0.6 },
  text: texts.body,
}));
