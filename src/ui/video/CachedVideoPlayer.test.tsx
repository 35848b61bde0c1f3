import { act, configure, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { SharedObject } from 'expo';
import type { VideoPlayerEvents } from 'expo-video';
import type { ComponentProps } from 'react';
import { AppState } from 'react-native';
import { Provider } from 'react-redux';
import { configRequestSuccess } from '@/services/configuration/configSelectors';
import { startApp } from '../../../jest/app';
import { CachedVideoPlayer } from './CachedVideoPlayer';

// On a busy machine, the first video may take longer than one second, which is the default.
configure({ asyncUtilTimeout: 5000 });

/** Replaces a phone's video player. Tests read its state and emit its events. */
class MockPlayer extends SharedObject<VideoPlayerEvents> {
  playing = false;
  muted = false;
  currentTime = 0;
  constructor(readonly source: string) {
    super();
  }
  play() {
    this.playing = true;
  }
  pause() {
    this.playing = false;
  }
}
let mockPlayer: MockPlayer | undefined;

jest.mock('expo-video', () => ({
  VideoView: () => null,
  useVideoPlayer: (source: string) => {
    if (mockPlayer?.source !== source) mockPlayer = new MockPlayer(source);
    return mockPlayer;
  },
}));

const VIDEO_URL = 'https://a.example/dress.mp4';

/** Renders a video. Returns a function that changes its props. */
function renderVideo(
  firstProps: Partial<ComponentProps<typeof CachedVideoPlayer>>,
  { isAutoPlay = false } = {},
) {
  const { store } = startApp();
  store.dispatch(configRequestSuccess({ video: { isAutoPlay } }));
  const createVideo = (props: typeof firstProps) => (
    <Provider store={store}>
      <CachedVideoPlayer
        uri={VIDEO_URL}
        thumbnailUrl="https://a.example/dress.jpg"
        testID="video"
        {...props}
      />
    </Provider>
  );
  const { rerender } = render(createVideo(firstProps));
  return (props: typeof firstProps) => rerender(createVideo(props));
}

/** Waits until the player has loaded a matching source. */
const findPlayer = (source: RegExp) =>
  waitFor(() => {
    if (!mockPlayer || !source.test(mockPlayer.source)) throw new Error('No player yet');
    return mockPlayer;
  });
const press = async (name: string) => fireEvent.press(await screen.findByRole('button', { name }));

beforeEach(() => {
  mockPlayer = undefined;
});

test('a video first shows its thumbnail, then plays without sound, and can be replayed', async () => {
  const changeProps = renderVideo({ isInView: true });
  await press('Play');
  const player = await findPlayer(/dress/);
  expect(player).toMatchObject({ playing: true, muted: true });
  await press('Unmute');
  expect(player).toMatchObject({ playing: true, muted: false });

  changeProps({ isInView: true, externalPause: true });
  expect(player.playing).toBe(false);
  changeProps({ isInView: true });
  expect(player.playing).toBe(true);

  player.currentTime = 6;
  act(() => player.emit('playToEnd'));
  expect(player).toMatchObject({ playing: false, currentTime: 6 });
  await press('Replay');
  expect(player).toMatchObject({ playing: true, currentTime: 0 });
});

test('the cached copy continues where the remote video was, and restarts after its end', async () => {
  const changeProps = renderVideo({ isInView: false }, { isAutoPlay: true });
  const remote = await findPlayer(/^http/);
  expect(remote.playing).toBe(false);
  changeProps({ isInView: true });
  expect(remote.playing).toBe(true);
  const progress = { currentLiveTimestamp: null, currentOffsetFromLive: null, bufferedPosition: 6 };
  act(() => remote.emit('timeUpdate', { ...progress, currentTime: 2.5 }));

  const copy = await findPlayer(/^file/);
  act(() => {
    copy.emit('timeUpdate', { ...progress, currentTime: 0 });
    copy.emit('sourceLoad', {
      videoSource: null,
      duration: 6,
      availableVideoTracks: [],
      availableSubtitleTracks: [],
      availableAudioTracks: [],
    });
  });
  expect(copy).toMatchObject({ playing: true, currentTime: 2.5 });

  act(() => copy.emit('playToEnd'));
  expect(copy).toMatchObject({ playing: true, currentTime: 0 });
});

test('if the phone has paused a video in the background, it continues when the shopper returns', async () => {
  renderVideo({ isInView: true });
  await press('Play');
  const player = await findPlayer(/dress/);
  await act(async () => {
    player.pause();
    for (const state of ['background', 'active'] as const) {
      AppState.currentState = state;
      for (const [, listener] of jest.mocked(AppState.addEventListener).mock.calls) listener(state);
      await new Promise(setImmediate);
    }
  });
  expect(player.playing).toBe(true);
});

test('on a zoomed image, the controls hide while the video plays, and a tap shows them', async () => {
  renderVideo({ isInView: true, testID: 'pdp_zoom_images_list_video' });
  await press('Play');
  expect(screen.queryByRole('button', { name: 'Pause' })).toBeNull();
  await press('Show controls');
  await press('Pause');
  expect(await findPlayer(/dress/)).toMatchObject({ playing: false });
});

test.each([
  ['dress.MP4', 1],
  ['dress.mp4?v=2', 0],
  ['dress.jpg', 0],
])('a video is only shown if its URL ends with the extension of a video file: %s', (file, videoCount) => {
  renderVideo({ uri: `https://a.example/${file}` });
  expect(screen.queryAllByTestId('video')).toHaveLength(videoCount);
});
