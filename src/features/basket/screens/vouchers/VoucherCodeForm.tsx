import type { ReactNode } from 'react';
import { View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { FieldButton } from '@/ui/views/FieldButton';
import { Icon } from '@/ui/views/Icon';
import { TextField } from '@/ui/views/TextField';

interface Props {
  label: string;
  code: string;
  onType: (typed: string) => void;
  onClear: () => void;
  /**
   * Whether the code is already applied to the basket. The shopper must remove it before they can enter another one.
   */
  isApplied?: boolean;
  onSubmit: () => void;
  button: ReactNode;
  /** Message that says whether the code was accepted. Empty if there is none. */
  message: string;
  isRejected: boolean;
}

/** Form for the code of a voucher or coupon. */
export const VoucherCodeForm = (props: Props) => {
  const { label, code, onType, onClear, isApplied, onSubmit, button, message, isRejected } = props;
  return (
    <View style={styles.form}>
      <View style={styles.line}>
        <View style={styles.field}>
          <TextField
            label={label}
            value={code}
            onChangeText={onType}
            onSubmitEditing={onSubmit}
            readOnly={isApplied}
            returnKeyType="done"
            autoCapitalize="characters"
            autoCorrect={false}
            error={isRejected}
          >
            {isApplied && <Icon name="tick" color={statusColors.good} />}
            {!!code && !isApplied && <FieldButton icon="close" label="Clear" onPress={onClear} />}
          </TextField>
        </View>
        <View style={styles.button}>{button}</View>
      </View>
      <View style={styles.result}>
        {!!message && (
          <AnnouncedText style={isRejected ? styles.error : styles.success}>{message}</AnnouncedText>
        )}
      </View>
    </View>
  );
};

const styles = createStyles(({ texts }) => ({
  form: { gap: 6 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  field: { flex: 1 },
  /** Wide enough for the label, so that the width doesn't change when a spinner replaces it. */
  button: { minWidth: 104 },
  /** Reserves the height, so that nothing moves when a message appears or disappears. */
  result: { minHeight: 18 },
  error: texts.error,
  success: { ...texts.error, color: statusColors.good },
}));
