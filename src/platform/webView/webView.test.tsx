import { render } from '@testing-library/react-native';
import type { WebViewProps as NativeProps } from 'react-native-webview';
import type { ShouldStartLoadRequest } from 'react-native-webview/lib/WebViewTypes';
import { reachable } from '../hosts';
import { WebView } from './';

let mockProps: NativeProps = {};
jest.mock('react-native-webview', () => ({
  WebView: (props: NativeProps) => {
    mockProps = props;
    return null;
  },
}));

const CART = 'https://www.auralis.example/in/en/cart';

test.each([
  // Android doesn't say.
  ['a page', undefined, [CART]],
  ['a page', true, [CART]],
  ['a frame within a page', false, []],
])('before %s (%s) loads, the app is asked about %j', (_what, isTopFrame, expected) => {
  const asked: string[] = [];
  const refuse = (url: string) => {
    asked.push(url);
    return false;
  };
  render(<WebView address="https://www.auralis.example/in/en/help" mayLoad={refuse} />);
  const request = { url: reachable(CART), isTopFrame } as ShouldStartLoadRequest;
  expect(mockProps.onShouldStartLoadWithRequest?.(request)).toBe(expected.length === 0);
  expect(asked).toEqual(expected);
});
