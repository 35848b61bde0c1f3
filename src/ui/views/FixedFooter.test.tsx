import { render, screen } from '@testing-library/react-native';
import { Button } from './Button';
import { FixedFooter } from './FixedFooter';

test('buttons in a fixed footer grow less with the font size setting than other buttons', () => {
  render(
    <>
      <Button label="Save" onPress={() => {}} />
      <FixedFooter>
        <Button label="Pay" onPress={() => {}} />
      </FixedFooter>
    </>,
  );
  const getMaxFontScale = (label: string) => screen.getByText(label).props.maxFontSizeMultiplier;
  expect([getMaxFontScale('Save'), getMaxFontScale('Pay')]).toEqual([2, 1.5]);
});
