/** A dialog in the browser, which has none of its own for a page to use. */
import { useEffect, useEffectEvent } from 'react';
import { Modal, Pressable, Text, View } from 'react-native';
import { type Dialog, pressButton } from '@/app/alerts/alertManager';
import { onDismiss } from '@/platform/back';
import { createStyles } from '../theme';

export function AlertDialog({ dialog: { title, message, buttons } }: { dialog: Dialog }) {
  // Escape and the like may close a dialog, but not take a way that the shopper has not chosen.
  const closing = buttons.find(({ onPress }) => !onPress);
  const dismiss = useEffectEvent(() => {
    if (closing) pressButton(closing);
  });
  useEffect(() => onDismiss(dismiss), []);
  return (
    <Modal transparent animationType="fade">
      <View style={styles.page}>
        <View style={styles.dialog}>
          <Text style={styles.title} accessibilityRole="header">
            {title}
          </Text>
          <Text style={styles.message}>{message}</Text>
          <View style={styles.buttons}>
            {buttons.map((button) => (
              <Pressable
                key={button.text}
                style={styles.button}
                accessibilityRole="button"
                onPress={() => pressButton(button)}
              >
                <Text style={styles.label}>{button.text}</Text>
              </Pressable>
            ))}
          </View>
        </View>
      </View>
    </Modal>
  );
}

const styles = createStyles(({ concept, palette, typography }) => ({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 24,
    backgroundColor: '#00000080',
  },
  dialog: {
    width: '100%',
    maxWidth: 360,
    padding: 24,
    paddingBottom: 16,
    gap: 12,
    borderRadius: 12,
    backgroundColor: palette.background.white,
  },
  title: { fontFamily: typography.fontFamilyBold, fontSize: 18, color: palette.text.primary },
  message: {
    fontFamily: typography.fontFamily,
    fontSize: 15,
    lineHeight: 22,
    color: palette.text.primary,
  },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: 8 },
  button: {
    minWidth: 64,
    minHeight: 44,
    paddingHorizontal: 16,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: palette.primary.main,
  },
  label: {
    fontFamily: typography.fontFamilySemibold,
    fontSize: 14,
    // White can't be read on the lighter colours of the other shops.
    color: concept === 'nesterra' ? palette.background.white : palette.text.primary,
  },
}));
