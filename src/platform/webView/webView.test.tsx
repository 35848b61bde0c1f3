import { act, render } from '@testing-library/react-native';
import { type Ref, useEffect, useImperativeHandle } from 'react';
import { AppState } from 'react-native';
import type { WebViewProps as NativeProps } from 'react-native-webview';
import type {
  ShouldStartLoadRequest,
  WebViewRenderProcessGoneEvent,
  WebViewTerminatedEvent,
} from 'react-native-webview/lib/WebViewTypes';
import { toReachableUrl } from '../hosts';
import { WebView } from './';

let mockProps: NativeProps = {};
const mockReload = jest.fn();
const mockMounted = jest.fn();
const mockUseView = (ref: Ref<object> | undefined) => {
  useImperativeHandle(ref, () => ({ reload: mockReload }), []);
  useEffect(() => mockMounted(), []);
};
jest.mock('react-native-webview', () => ({
  WebView: ({ ref, ...props }: NativeProps & { ref?: Ref<object> }) => {
    mockProps = props;
    mockUseView(ref);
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
  const request = { url: toReachableUrl(CART), isTopFrame } as ShouldStartLoadRequest;
  expect(mockProps.onShouldStartLoadWithRequest?.(request)).toBe(expected.length === 0);
  expect(asked).toEqual(expected);
});

test('a page whose process a phone has ended is loaded anew once the shopper is back', async () => {
  const onMove = jest.fn();
  const listen = jest.spyOn(AppState, 'addEventListener');
  const comeBack = () => act(async () => listen.mock.lastCall?.[1]('active'));
  AppState.currentState = 'background';
  mockMounted.mockClear();
  render(<WebView address={CART} onMove={onMove} />);

  // An iPhone's view can go on.
  mockProps.onContentProcessDidTerminate?.({} as WebViewTerminatedEvent);
  expect(mockReload).not.toHaveBeenCalled();
  await comeBack();
  expect(mockReload).toHaveBeenCalledTimes(1);
  expect(mockMounted).toHaveBeenCalledTimes(1);

  // Android needs another, which has no page to go back to.
  mockProps.onRenderProcessGone?.({} as WebViewRenderProcessGoneEvent);
  expect(onMove).not.toHaveBeenCalled();
  await comeBack();
  expect(mockMounted).toHaveBeenCalledTimes(2);
  expect(onMove.mock.calls).toEqual([[{ url: CART, canGoBack: false }]]);
});
