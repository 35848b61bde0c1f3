import { useState } from 'react';
import { Text, View } from 'react-native';
import { useSubmit } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { BottomSheet } from '@/ui/views/BottomSheet';
import { Button } from '@/ui/views/Button';
import { IconButton } from '@/ui/views/IconButton';
import { ResponsivePair } from '@/ui/views/ResponsivePair';
import { TextButton } from '@/ui/views/TextButton';
import { TextField } from '@/ui/views/TextField';
import { giftCardBalance } from '../../state/giftCardBalance';

const CARD_NUMBER_LENGTH = 16;

/**
 * Drawer that shows the balance of a gift card. Only render it while it's open, so that its form always starts empty.
 */
export function CheckGiftCardBalanceDrawer({ onClose }: { onClose: () => void }) {
  const [cardNumber, setCardNumber] = useState('');
  const { data, isSubmitting, fetched, error, send, clearResponse } = useSubmit(giftCardBalance);

  const changeNumber = (text: string) => {
    setCardNumber(text.replace(/\D/g, '').slice(0, CARD_NUMBER_LENGTH));
    clearResponse();
  };
  const errorMessage = error
    ? 'Something went wrong. Please try again.'
    : data.errorOccurred && 'Please enter a valid gift card number';

  return (
    <BottomSheet
      title="Gift card balance"
      header={{
        closeButton: (
          <IconButton
            icon="close"
            label="Close"
            onPress={onClose}
            testID="login_prompt_close_icon_button"
            iconTestID="login_prompt_close_icon_image"
          />
        ),
      }}
      onClose={onClose}
      outsideTestID="cgbalance_check_drawer_main_container_touchable"
    >
      {fetched && !errorMessage ? (
        <View style={styles.content}>
          <View style={styles.result}>
            <Text style={styles.text}>Your gift card balance is</Text>
            <AnnouncedText style={styles.balance}>{data.amount?.formattedValue}</AnnouncedText>
          </View>
          <View style={styles.another}>
            <TextButton label="CHECK ANOTHER GIFT CARD BALANCE" onPress={() => changeNumber('')} />
          </View>
          <Button label="GOT IT" onPress={onClose} />
        </View>
      ) : (
        <View style={styles.content}>
          <TextField
            label="Gift Card Number"
            placeholder="Enter gift card number"
            value={cardNumber}
            onChangeText={changeNumber}
            keyboardType="number-pad"
            error={fetched && errorMessage}
          />
          <ResponsivePair>
            <Button label="CANCEL" outlined onPress={onClose} />
            <Button
              label="PROCEED"
              onPress={() => send({ cardNumber })}
              disabled={cardNumber.length < CARD_NUMBER_LENGTH}
              busy={isSubmitting}
            />
          </ResponsivePair>
        </View>
      )}
    </BottomSheet>
  );
}

const styles = createStyles(({ texts }) => ({
  content: { paddingHorizontal: 16, paddingBottom: 16, gap: 24 },
  result: { alignItems: 'center', gap: 8 },
  text: texts.body,
  balance: { ...texts.heading, fontSize: 32, lineHeight: 40, textAlign: 'center' },
  another: { alignItems: 'center' },
}));
