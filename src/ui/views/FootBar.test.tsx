import { render, screen } from '@testing-library/react-native';
import { Button } from './Button';
import { Foot } from './FootBar';

test('larger letters make a button less large where it would take room from the page', () => {
  render(
    <>
      <Button label="Save" onPress={() => {}} />
      <Foot>
        <Button label="Pay" onPress={() => {}} />
      </Foot>
    </>,
  );
  const growthOf = (label: string) => screen.getByText(label).props.maxFontSizeMultiplier;
  expect([growthOf('Save'), growthOf('Pay')]).toEqual([2, 1.5]);
});
