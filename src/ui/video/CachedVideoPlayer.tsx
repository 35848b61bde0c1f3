/** Plays the video of a product or banner without sound at first. Until it starts, its thumbnail is shown. */
import { useEffect, useRef, useState } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { toSandboxUrlIfNeeded } from '@/platform/hosts';
import { cacheVideo } from '@/platform/videoCache';
import { getConfiguration } from '@/services/configuration/configSelectors';
import type { RootState } from '@/shell/store/reducers';
import type { RemoteImageProps } from '../images/imageProps';
import { RemoteImage } from '../images/RemoteImage';
import { createStyles } from '../theme';
import { getWhiteBackgroundColor } from '../theme/paletteColors';
import { Icon, type IconName } from '../views/Icon';
import { VideoElement } from './VideoElement';
import type { VideoElementHandle } from './videoElementProps';

interface Props {
  /** URL of the video. Nothing is shown unless it ends with a video file's extension. */
  uri?: string;
  /** URL of the thumbnail. */
  thumbnailUrl?: string;
  /** Description of the thumbnail for screen readers. */
  alt?: string;
  style?: StyleProp<ViewStyle>;
  resizeMode?: RemoteImageProps['fit'];
  /** Whether this video is in view and may play. */
  isInView?: boolean;
  /** Keeps the video paused, whatever the shopper presses. */
  externalPause?: boolean;
  /** Whether the video is on the product page itself, not among the zoomed images. */
  isFromPDP?: boolean;
  testID?: string;
}

/** Positions of the buttons. On the product page, they are higher because other controls cover the lower edge. */
const BUTTON_POSITIONS = {
  plain: { play: { left: 10, bottom: 10 }, sound: { right: 10, bottom: 10 } },
  product: { play: { left: 10, bottom: '10%' }, sound: { right: 10, bottom: '10%' } },
  zoomed: { play: { left: '45%', bottom: '45%' }, sound: { right: 10, bottom: 10 } },
} as const;

/** Icon and label of the play button in each state of the video. */
const PLAY_BUTTONS = {
  waiting: { icon: 'play', label: 'Play' },
  playing: { icon: 'pause', label: 'Pause' },
  paused: { icon: 'play', label: 'Play' },
  ended: { icon: 'replay', label: 'Replay' },
} as const;

const isAutoPlayEnabled = (state: RootState) => getConfiguration(state).video?.isAutoPlay ?? false;

/**
 * Returns the URL to play, or an empty text until it is known. When a video comes into view for the first time, it is
 * copied to the phone, and plays from this copy from then on. Before that, the player uses the URL on the web to load the
 * first frame.
 */
function useVideoUrl(uri: string, isInView: boolean) {
  const [videoUrl, setVideoUrl] = useState('');
  // Remembers the URL, because a list may reuse this player for another video, which hasn't been in view yet.
  const lastUriInView = useRef('');
  useEffect(() => {
    if (isInView) lastUriInView.current = uri;
    const hasBeenInView = lastUriInView.current === uri;
    if (!hasBeenInView) return setVideoUrl(uri);
    const controller = new AbortController();
    cacheVideo(uri, controller.signal).then((url) => {
      if (!controller.signal.aborted) setVideoUrl(url);
    });
    return () => controller.abort();
  }, [uri, isInView]);
  return videoUrl;
}

interface RoundButtonProps {
  icon: IconName;
  label: string;
  position: ViewStyle;
  onPress: () => void;
}

const RoundButton = ({ icon, label, position, onPress }: RoundButtonProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={label}
    onPress={onPress}
    style={({ pressed }) => [styles.button, position, pressed && styles.pressed]}
  >
    <Icon name={icon} />
  </Pressable>
);

function Player({
  uri,
  thumbnailUrl,
  alt = '',
  style,
  resizeMode = 'contain',
  isInView = false,
  externalPause = false,
  isFromPDP = false,
  testID,
}: Props & { uri: string }) {
  const autoplay = useSelector(isAutoPlayEnabled);
  // Among the zoomed images of the product page, videos have this test ID.
  const isZoomed = testID === 'pdp_zoom_images_list_video';
  const pagePositions = isFromPDP ? BUTTON_POSITIONS.product : BUTTON_POSITIONS.plain;
  const buttonPositions = isZoomed ? BUTTON_POSITIONS.zoomed : pagePositions;

  const videoUrl = useVideoUrl(uri, isInView);
  const [playState, setPlayState] = useState<keyof typeof PLAY_BUTTONS>(autoplay ? 'playing' : 'waiting');
  const [muted, setMuted] = useState(true);
  const [areControlsShown, setControlsShown] = useState(!isZoomed || !autoplay);
  const [thumbnailRatio, setThumbnailRatio] = useState(1);
  const [videoRatio, setVideoRatio] = useState(0);
  const video = useRef<VideoElementHandle>(null);
  const positionSeconds = useRef(0);

  const isRestarting = autoplay && isInView && playState === 'ended';
  useEffect(() => {
    if (!isRestarting) return;
    video.current?.seek(0);
    setPlayState('playing');
  }, [isRestarting]);

  function pressPlay() {
    if (playState === 'playing') return setPlayState('paused');
    if (playState === 'ended') video.current?.seek(0);
    setPlayState('playing');
    if (isZoomed) setControlsShown(false);
  }

  return (
    <View style={[styles.box, { aspectRatio: videoRatio || thumbnailRatio }, style]}>
      {videoRatio === 0 && (
        <RemoteImage
          testID={testID}
          alt={alt}
          source={thumbnailUrl}
          placeholderName="loading_150@2x.png"
          fit={resizeMode}
          onLoad={({ width, height }) => setThumbnailRatio(width / height || 1)}
          style={styles.thumbnail}
        />
      )}
      {videoUrl !== '' && playState !== 'waiting' && (
        <VideoElement
          ref={video}
          source={toSandboxUrlIfNeeded(videoUrl)}
          paused={playState !== 'playing' || !isInView || externalPause}
          muted={muted}
          onLoad={({ width, height }) => {
            setVideoRatio(width / height || 0);
            // The cached copy continues where the remote video was.
            if (positionSeconds.current > 0) video.current?.seek(positionSeconds.current);
          }}
          onProgress={(seconds) => {
            // A new source reports 0 until it has loaded.
            if (playState === 'playing' && seconds > 0) positionSeconds.current = seconds;
          }}
          onEnd={() => {
            positionSeconds.current = 0;
            setPlayState('ended');
            setControlsShown(true);
          }}
        />
      )}
      {videoUrl !== '' && isZoomed && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={areControlsShown ? 'Hide controls' : 'Show controls'}
          disabled={areControlsShown && playState !== 'playing'}
          onPress={() => setControlsShown(!areControlsShown)}
          style={[StyleSheet.absoluteFill, areControlsShown && styles.dimmed]}
        />
      )}
      {videoUrl !== '' && areControlsShown && (
        <>
          <RoundButton {...PLAY_BUTTONS[playState]} position={buttonPositions.play} onPress={pressPlay} />
          <RoundButton
            icon={muted ? 'mute' : 'unmute'}
            label={muted ? 'Unmute' : 'Mute'}
            position={buttonPositions.sound}
            onPress={() => setMuted(!muted)}
          />
        </>
      )}
    </View>
  );
}

export function CachedVideoPlayer({ uri = '', ...props }: Props) {
  // A list may show one video after the other in the same view. The key resets the player for each new video.
  return /\.(mp4|mov|m4v|webm)$/i.test(uri) ? <Player key={uri} uri={uri} {...props} /> : null;
}

const styles = createStyles((theme) => ({
  box: { width: '100%' },
  thumbnail: { position: 'absolute', width: '100%', height: '100%' },
  dimmed: { backgroundColor: theme.palette.background.black ?? '#000000', opacity: 0.3 },
  button: {
    position: 'absolute',
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: getWhiteBackgroundColor(theme),
  },
  pressed: { opacity: 0.7 },
}));
