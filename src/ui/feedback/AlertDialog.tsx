/** Dialog for the browser, because React Native's `Alert` shows nothing there. */
import { useEffect, useEffectEvent } from 'react';
import { Modal, Text, View } from 'react-native';
import { closeOnBackOrEscape } from '@/platform/back';
import { type Dialog, handleButtonPress } from '@/services/alerts/alertManager';
import { createStyles } from '../theme';
import { cornerRadius } from '../theme/brand';
import { Button } from '../views/Button';

export function AlertDialog({ dialog: { title, message, buttons } }: { dialog: Dialog }) {
  // Escape and Back press the button that only closes the dialog. Without such a button, the shopper must choose one.
  const closeButton = buttons.find(({ onPress }) => !onPress);
  const dismiss = useEffectEvent(() => {
    if (closeButton) handleButtonPress(closeButton);
  });
  useEffect(() => closeOnBackOrEscape(dismiss), []);
  // An error message may end with a code in brackets.
  const [text, errorCode] = message.split(/(?=\([A-Z\d-]+\)$)/);
  return (
    <Modal transparent animationType="fade" aria-label={title}>
      <View style={styles.page}>
        <View style={styles.dialog}>
          <Text style={styles.title} accessibilityRole="header">
            {title}
          </Text>
          <Text style={styles.message}>
            {text}
            {/* Keeps the error code on one line, because it would break at its hyphens, and shoppers quote it. */}
            <Text numberOfLines={1}>{errorCode}</Text>
          </Text>
          {buttons.map((button) => (
            <Button key={button.text} label={button.text ?? ''} onPress={() => handleButtonPress(button)} />
          ))}
        </View>
      </View>
    </Modal>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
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
    gap: 12,
    borderRadius: cornerRadius,
    backgroundColor: palette.background.white,
  },
  title: texts.heading,
  message: {
    marginBottom: 8,
    fontFamily: typography.fontFamily,
    fontSize: 15,
    lineHeight: 22,
    color: palette.text.primary,
  },
}));
