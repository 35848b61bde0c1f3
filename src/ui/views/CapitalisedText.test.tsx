import { render, screen } from '@testing-library/react-native';
import { Platform, StyleSheet } from 'react-native';
import { CapitalisedText } from './CapitalisedText';

test.each([
  ['ios', 'HRX shirts for women', 'HRX Shirts For Women', undefined],
  ['ios', "women's HRX t-shirts (new)", "Women's HRX T-Shirts (New)", undefined],
  ['ios', "women's t-shirts", "women's t-shirts", 'capitalize'],
  ['android', 'HRX shirts for women', 'HRX shirts for women', 'capitalize'],
] as const)(
  '%s capitalises each word and keeps capitals within words: %s',
  (system, text, written, textTransform) => {
    jest.replaceProperty(Platform, 'OS', system);
    render(<CapitalisedText>{text}</CapitalisedText>);
    const { style } = screen.getByText(written).props;
    expect(StyleSheet.flatten(style).textTransform).toBe(textTransform);
  },
);
