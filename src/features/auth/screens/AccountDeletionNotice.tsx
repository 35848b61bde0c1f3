import { useState } from 'react';
import { Text, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { BottomSheet } from '@/ui/views/BottomSheet';
import { Button } from '@/ui/views/Button';

const ACCOUNT_DELETED = {
  title: 'Goodbye 👋',
  text: 'Thank you for shopping with us!\nWe hope to see you again soon.',
  note: 'Note: Your account deletion is being processed. You won’t be able to sign up for our apps or websites for the next 30 days.',
};
const SIGN_UP_BLOCKED = {
  title: 'Sorry, sign-up is not allowed right now.',
  text: '',
  note: 'Your account deletion is being processed. You will be able to sign up only 30 days after the date of your deletion request.',
};

interface Props {
  isVisible?: boolean;
  /** Whether the sign-in form shows this notice, because the shopper can't sign up yet. */
  isSignUpBlocked?: boolean;
}

/** Informs shoppers that their account is being deleted, and when they can sign up again. */
export function AccountDeletionNotice({ isVisible = false, isSignUpBlocked = false }: Props) {
  const [isOpen, setOpen] = useState(true);
  if (!isVisible || !isOpen) return null;
  const { title, text, note } = isSignUpBlocked ? SIGN_UP_BLOCKED : ACCOUNT_DELETED;
  const close = () => setOpen(false);
  return (
    <BottomSheet
      title={title}
      header={{ headingStyle: styles.title }}
      onClose={close}
      testID="deletion_info_modal"
      outsideTestID="deletion_info_outer_clickable"
    >
      <View style={styles.message}>
        {text !== '' && <Text style={styles.text}>{text}</Text>}
        <Text style={styles.note}>{note}</Text>
      </View>
      <View style={styles.foot}>
        <Button label="OKAY" onPress={close} />
      </View>
    </BottomSheet>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  message: { paddingHorizontal: 16, paddingBottom: 24, gap: 12 },
  title: { ...typography.h4, lineHeight: 32, color: palette.text.primary },
  text: {
    fontFamily: typography.fontFamilyMedium,
    fontSize: 16,
    lineHeight: 24,
    color: palette.text.primary,
  },
  note: texts.secondary,
  foot: { padding: 16, borderTopWidth: 1, borderTopColor: palette.divider },
}));

/** Names under which the web shop uses this code. */
export { AccountDeletionNotice as AccountDeletionPopup };
