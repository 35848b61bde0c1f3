/*
 * Draws a small card with the logo of a payment network, without image files. The network's name
 * selects one of three drawings: a styled text from `TEXT_LOGOS`, two overlapping discs for
 * Mastercard, or a generic icon if the network is unknown. Screen readers get one image with a
 * label instead of its parts.
 */
import { Text, View } from 'react-native';
import { createStyles, theme } from '@/ui/theme';
import { Icon } from '@/ui/views/Icon';
import type { CardNetwork } from './cardRules';

type NetworkName = CardNetwork['cardIssuer'];

/** Logos that consist of the network's name. */
const TEXT_LOGOS: Partial<Record<NetworkName, { text: string; color: string; backgroundColor?: string }>> = {
  visa: { text: 'VISA', color: '#1A1F71' },
  RuPay: { text: 'RuPay', color: '#0B5A3E' },
  amex: { text: 'AMEX', color: '#FFFFFF', backgroundColor: '#0A67A8' },
};

interface Props {
  network: NetworkName;
  testID?: string;
}

/**
 * A new network needs an entry in `TEXT_LOGOS` or a drawing of its own here. Without either, the
 * card stays blank and only its label names the network.
 */
export function CardLogo({ network, testID }: Props) {
  const isUnknown = network === 'unknown';
  // Undefined for Mastercard and unknown networks, which then skip the text and keep the white
  // background.
  const textLogo = TEXT_LOGOS[network];
  return (
    <View
      testID={testID}
      style={[styles.card, !!textLogo?.backgroundColor && { backgroundColor: textLogo.backgroundColor }]}
      role="img"
      accessibilityLabel={isUnknown ? 'Card' : network}
    >
      {isUnknown && <Icon name="card" size={20} color={theme.palette.text.link} />}
      {network === 'mastercard' && (
        <>
          <View style={[styles.disc, styles.left]} />
          <View style={[styles.disc, styles.right]} />
        </>
      )}
      {textLogo && (
        <Text style={[styles.name, { color: textLogo.color }]} allowFontScaling={false} aria-hidden>
          {textLogo.text}
        </Text>
      )}
    </View>
  );
}

/**
 * The negative margin makes the discs overlap by 6, so together they are 16 + 16 - 6 = 26 wide and
 * fit into the card's 42. The right disc is drawn later and is slightly transparent, so the left
 * one shows through.
 */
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
