/** A product's or a banner's video: a still picture first, then the film without sound. */
import { useEffect, useRef, useState } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { toReachableUrl } from '@/platform/hosts';
import { getCachedVideo } from '@/platform/videoCache';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import type { RootState } from '@/shell/store/reducers';
import type { RemoteImageProps } from '../images/imageProps';
import { RemoteImage } from '../images/RemoteImage';
import { createStyles } from '../theme';
import { getWhiteBackgroundColor } from '../theme/paletteColors';
import { Icon, type IconName } from '../views/Icon';
import { VideoElement } from './VideoElement';
import type { VideoElementHandle } from './videoElementProps';

interface Props {
  /** Nothing is drawn unless it ends like a video's file. */
  uri?: string;
  thumnailimag?: string;
  /** What the still picture shows. */
  alt?: string;
  style?: StyleProp<ViewStyle>;
  resizeMode?: RemoteImageProps['fit'];
  /** This video is the one in view and may play. */
  playFocus?: boolean;
  externalPause?: boolean;
  /** On the product page. Its large pictures are known by their test id. */
  isFromPDP?: boolean;
  testID?: string;
}

/** Where the buttons are: on the product page they keep clear of what lies over its lower edge. */
const PLACES = {
  plain: { play: { left: 10, bottom: 10 }, sound: { right: 10, bottom: 10 } },
  product: { play: { left: 10, bottom: '10%' }, sound: { right: 10, bottom: '10%' } },
  zoomed: { play: { left: '45%', bottom: '45%' }, sound: { right: 10, bottom: 10 } },
} as const;

/** How far a video is, and what its play button shows and does then. */
const PLAY_BUTTON = {
  waiting: { icon: 'play', label: 'Play' },
  playing: { icon: 'pause', label: 'Pause' },
  paused: { icon: 'play', label: 'Play' },
  ended: { icon: 'replay', label: 'Replay' },
} as const;

const isAutoPlay = (state: RootState) => getReactConfigStateSelector(state).video?.isAutoPlay ?? false;

/** The address to play from; empty until it is known. A video that was in view keeps to its copy on the phone. */
function useSource(uri: string, playFocus: boolean) {
  const [source, setSource] = useState('');
  const wasFocused = useRef(false);
  useEffect(() => {
    const isWanted = playFocus || wasFocused.current;
    wasFocused.current = playFocus;
    if (!isWanted) return setSource(uri);
    const leaving = new AbortController();
    getCachedVideo(uri, leaving.signal).then((address) => {
      if (!leaving.signal.aborted) setSource(address);
    });
    return () => leaving.abort();
  }, [uri, playFocus]);
  return source;
}

interface RoundButtonProps {
  icon: IconName;
  label: string;
  place: ViewStyle;
  onPress: () => void;
}

const RoundButton = ({ icon, label, place, onPress }: RoundButtonProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={label}
    onPress={onPress}
    style={({ pressed }) => [styles.button, place, pressed && styles.pressed]}
  >
    <Icon name={icon} />
  </Pressable>
);

function Player({
  uri,
  thumnailimag,
  alt = '',
  style,
  resizeMode = 'contain',
  playFocus = false,
  externalPause = false,
  isFromPDP = false,
  testID,
}: Props & { uri: string }) {
  const autoplay = useSelector(isAutoPlay);
  const zoomed = testID === 'pdp_zoom_images_list_video';
  const places = PLACES[zoomed ? 'zoomed' : isFromPDP ? 'product' : 'plain'];

  const source = useSource(uri, playFocus);
  const [state, setState] = useState<keyof typeof PLAY_BUTTON>(autoplay ? 'playing' : 'waiting');
  const [muted, setMuted] = useState(true);
  const [areControlsShown, setControlsShown] = useState(!zoomed || !autoplay);
  const [stillRatio, setStillRatio] = useState(1);
  const [videoRatio, setVideoRatio] = useState(0);
  const video = useRef<VideoElementHandle>(null);
  const position = useRef(0);

  const isRestarting = autoplay && playFocus && state === 'ended';
  useEffect(() => {
    if (!isRestarting) return;
    video.current?.seek(0);
    setState('playing');
  }, [isRestarting]);

  function pressPlay() {
    if (state === 'playing') return setState('paused');
    if (state === 'ended') video.current?.seek(0);
    setState('playing');
    if (zoomed) setControlsShown(false);
  }

  return (
    <View style={[styles.box, { aspectRatio: videoRatio || stillRatio }, style]}>
      {videoRatio === 0 && (
        <RemoteImage
          testID={testID}
          alt={alt}
          source={thumnailimag}
          imageLoader="loading_150@2x.png"
          fit={resizeMode}
          onLoad={({ width, height }) => setStillRatio(width / height || 1)}
          style={styles.still}
        />
      )}
      {source !== '' && state !== 'waiting' && (
        <VideoElement
          ref={video}
          source={toReachableUrl(source)}
          paused={state !== 'playing' || !playFocus || externalPause}
          muted={muted}
          onLoad={({ width, height }) => {
            setVideoRatio(width / height || 0);
            // The copy goes on where the remote video was.
            if (position.current > 0) video.current?.seek(position.current);
          }}
          onProgress={(time) => {
            // A new source reports 0 until it has loaded.
            if (state === 'playing' && time > 0) position.current = time;
          }}
          onEnd={() => {
            position.current = 0;
            setState('ended');
            setControlsShown(true);
          }}
        />
      )}
      {source !== '' && zoomed && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={areControlsShown ? 'Hide controls' : 'Show controls'}
          disabled={areControlsShown && state !== 'playing'}
          onPress={() => setControlsShown(!areControlsShown)}
          style={[StyleSheet.absoluteFill, areControlsShown && styles.veil]}
        />
      )}
      {source !== '' && areControlsShown && (
        <>
          <RoundButton {...PLAY_BUTTON[state]} place={places.play} onPress={pressPlay} />
          <RoundButton
            icon={muted ? 'mute' : 'unmute'}
            label={muted ? 'Unmute' : 'Mute'}
            place={places.sound}
            onPress={() => setMuted(!muted)}
          />
        </>
      )}
    </View>
  );
}

export function CachedVideoPlayer({ uri = '', ...props }: Props) {
  // Another video starts anew: a list may show one after the other in the same place.
  return /\.(mp4|mov|m4v|webm)$/i.test(uri) ? <Player key={uri} uri={uri} {...props} /> : null;
}

const styles = createStyles((theme) => ({
  box: { width: '100%' },
  still: { position: 'absolute', width: '100%', height: '100%' },
  veil: { backgroundColor: theme.palette.background.black ?? '#000000', opacity: 0.3 },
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
