import { Text, View } from 'react-native';
import { createStyles, theme } from '@/ui/theme';
import { Icon } from '@/ui/views/Icon';
import type { CardIssuer } from './cardRules';

const NAMES = {
  visa: { text: 'VISA', color: '#1A1F71' },
  RuPay: { text: 'RuPay', color: '#0B5A3E' },
  amex: { text: 'AMEX', color: '#FFFFFF', backgroundColor: '#0A67A8' },
};

interface Props {
  issuer: CardIssuer['cardIssuer'];
  testID?: string;
}

export function CardLogo({ issuer, testID }: Props) {
  const isUnknown = issuer === 'unknown';
  return (
    <View
      testID={testID}
      style={[styles.card, issuer === 'amex' && { backgroundColor: NAMES.amex.backgroundColor }]}
      role="img"
      accessibilityLabel={isUnknown ? 'Card' : issuer}
    >
      {isUnknown && <Icon name="card" size={20} color={theme.palette.text.link} />}
      {issuer === 'mastercard' && (
        <>
          <View style={[styles.disc, styles.left]} />
          <View style={[styles.disc, styles.right]} />
        </>
      )}
      {issuer in NAMES && (
        <Text
          style={[styles.name, { color: NAMES[issuer as keyof typeof NAMES].color }]}
          allowFontScaling={false}
          aria-hidden
        >
          {NAMES[issuer as keyof typeof NAMES].text}
        </Text>
      )}
    </View>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  card: {
    width: 42,
    height: 26,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 4,
    borderColor: palette.divider,
    backgroundColor: palette.background.white,
  },
  disc: { width: 16, height: 16, borderRadius: 8 },
  left: { marginRight: -6, backgroundColor: '#D7262E' },
  right: { backgroundColor: '#F29F05CC' },
  name: { fontFamily: typography.fontFamilyBold, fontSize: 11, lineHeight: 16, fontStyle: 'italic' },
}));
