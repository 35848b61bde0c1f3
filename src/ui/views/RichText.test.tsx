import { fireEvent, render, screen } from '@testing-library/react-native';
import { Linking, StyleSheet } from 'react-native';
import { navigationRef } from '@/services/navigation/navigation';
import { clearOpenedPathAndMessage, getOpenedPath } from '../../../jest/visibleResult';
import { CloseOverlayContext } from './Overlay';
import RichText from './RichText';

jest.spyOn(navigationRef, 'getCurrentRoute').mockReturnValue(undefined);
const openUrl = jest.spyOn(Linking, 'openURL');
const closeSheet = jest.fn();

beforeEach(() => {
  clearOpenedPathAndMessage();
  closeSheet.mockClear();
});

test.each([
  ['a page of the shop opens, and the sheet closes', '/in/en/c/women', '/in/en/c/women'],
  [
    'another web page opens, and the sheet closes',
    'https://www.example.com/terms',
    'https://www.example.com/terms',
  ],
  ['a script is ignored', 'javascript:alert(1)', undefined],
  ['a link to another app is ignored', 'intent://scan/#Intent;scheme=zxing;end', undefined],
  ['a link to a file is ignored', 'file:///data/secret', undefined],
])('after a tap on a link in the text, %s', (_, link, path) => {
  render(
    <CloseOverlayContext value={closeSheet}>
      <RichText html={`<p>See <a href="${link}">more</a><script>alert(1)</script></p>`} />
    </CloseOverlayContext>,
  );
  expect(screen.queryByText(/alert/)).toBeNull();
  fireEvent.press(screen.getByText('more'));
  expect(getOpenedPath()).toBe(path);
  expect(closeSheet).toHaveBeenCalledTimes(path ? 1 : 0);
  expect(openUrl).not.toHaveBeenCalled();
});

test('a text for wide web pages fits on a phone, and the content of unknown tags is shown', () => {
  const text =
    '<div style="width:900px"><h1 style="font-size:40px">Kurta</h1><font>of <o:p>cotton</o:p></font><center>Soft</center></div>';
  render(<RichText html={text} />);
  expect(screen.getByText('of cotton')).toBeTruthy();
  expect(screen.getByText('Soft')).toBeTruthy();
  const { fontSize, lineHeight } = StyleSheet.flatten(screen.getByText('Kurta').props.style);
  expect(lineHeight).toBeGreaterThan(1.2 * fontSize);
  expect(JSON.stringify(screen.toJSON())).not.toContain('900');
});

test('light text on a dark background gets a readable colour, and dark text keeps its own', () => {
  const text =
    '<table><tr bgcolor="#123456"><th style="color:#fefefe">Chest</th></tr></table><div style="background:#123456;color:#fefefe">Sale <b style="color:#bb0000">today</b></div>';
  render(<RichText html={text} />);
  expect(screen.getByText('Chest')).toBeTruthy();
  expect(screen.getByText('Sale today')).toBeTruthy();
  expect(JSON.stringify(screen.toJSON())).not.toMatch(/#fefefe|#123456/);
  expect(screen.getByText('today')).toHaveStyle({ color: '#bb0000' });
});

test.each([
  ['orange words', '<b style="color:#ff6600">Sale</b>'],
  ['cyan words', '<b style="color:#00bcd4">Sale</b>'],
  ['light green words', '<b style="color:#4caf50">Sale</b>'],
  ['links on green buttons', '<a href="/in/en/c/women" style="background:#8bc34a;color:#fff">Sale</a>'],
])('%s in a dark box get a colour that is readable on white', (_, text) => {
  render(<RichText html={`<div style="background:#123456">${text}</div>`} />);
  expect(screen.getByText('Sale')).toBeTruthy();
  expect(JSON.stringify(screen.toJSON())).not.toMatch(/#ff6600|#00bcd4|#4caf50|#8bc34a|#fff\b/);
});

test('forms and foldable sections are shown as plain text, without their input fields', () => {
  const text =
    '<details><summary>Washable?</summary>At 30 degrees</details><form><fieldset><legend>Care</legend><label>Size</label><select><option>Small</option></select>No bleach</fieldset></form><button>Lined?</button><table><caption>In cm</caption></table>';
  render(<RichText html={text} />);
  for (const words of ['Washable?', 'At 30 degrees', 'Care', 'Size', 'No bleach', 'Lined?', 'In cm']) {
    expect(screen.getByText(words)).toBeTruthy();
  }
  expect(screen.queryByText('Small')).toBeNull();
});
