import { act, render } from '@testing-library/react-native';
import { type Ref, useEffect, useImperativeHandle } from 'react';
import { AppState } from 'react-native';
import type { WebViewProps as NativeProps } from 'react-native-webview';
import type {
  ShouldStartLoadRequest,
  WebViewRenderProcessGoneEvent,
  WebViewTerminatedEvent,
} from 'react-native-webview/lib/WebViewTypes';
import { toSandboxUrlIfNeeded } from '../hosts';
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
  ['a page on Android', undefined, [CART]],
  ['a page on an iPhone', true, [CART]],
  ['a frame within a page', false, []],
])(
  '`mayLoad` can prevent a page from loading, but not a frame within it: %s',
  (_what, isTopFrame, expected) => {
    const requestedUrls: string[] = [];
    const refuse = (url: string) => {
      requestedUrls.push(url);
      return false;
    };
    render(<WebView url="https://www.auralis.example/in/en/help" mayLoad={refuse} />);
    const request = { url: toSandboxUrlIfNeeded(CART), isTopFrame } as ShouldStartLoadRequest;
    expect(mockProps.onShouldStartLoadWithRequest?.(request)).toBe(expected.length === 0);
    expect(requestedUrls).toEqual(expected);
  },
);

test("if the phone has ended a page's process, the page is reloaded when the shopper returns", async () => {
  const onNavigate = jest.fn();
  const addListener = jest.spyOn(AppState, 'addEventListener');
  const returnToApp = () => act(async () => addListener.mock.lastCall?.[1]('active'));
  AppState.currentState = 'background';
  mockMounted.mockClear();
  render(<WebView url={CART} onNavigate={onNavigate} />);

  // An iPhone's view can load the page again.
  mockProps.onContentProcessDidTerminate?.({} as WebViewTerminatedEvent);
  expect(mockReload).not.toHaveBeenCalled();
  await returnToApp();
  expect(mockReload).toHaveBeenCalledTimes(1);
  expect(mockMounted).toHaveBeenCalledTimes(1);

  // Android needs a new view, which has no previous pages.
  mockProps.onRenderProcessGone?.({} as WebViewRenderProcessGoneEvent);
  expect(onNavigate).not.toHaveBeenCalled();
  await returnToApp();
  expect(mockMounted).toHaveBeenCalledTimes(2);
  expect(onNavigate.mock.calls).toEqual([[{ url: CART, canGoBack: false }]]);
});
