import type { ImageStyle, StyleProp } from 'react-native';
import { theme } from '../theme';
import type { LoadingPictures } from './shopImages';

export interface RemoteImageProps {
  /** An address, as the services name it, or a picture that came with the app. */
  source?: string | number;
  style?: StyleProp<ImageStyle>;
  fit?: 'cover' | 'contain';
  /** Where it stands in a place that it doesn't fill. */
  position?: 'center' | 'left';
  /** What it shows. Left out where that is said beside or around it. */
  alt?: string;
  /** Its place takes its shape only once it has loaded. Until then it would be seen cropped. */
  isShapeless?: boolean;
  /** The loading picture that stands there, whole, while this one is late or can't be had. */
  imageLoader?: keyof LoadingPictures;
  /** Keeps every point of it, for a shopper may look closer. */
  isEnlarged?: boolean;
  /** Told the picture's own size. */
  onLoad?: (size: { width: number; height: number }) => void;
  onError?: () => void;
  testID?: string;
}

export interface TintedImageProps {
  source: number;
  color?: string;
  style?: StyleProp<ImageStyle>;
  fit?: 'cover' | 'contain';
  testID?: string;
}

/** Below the loading picture, which seldom has the shape of its place. */
export const ground = theme.palette.background.grey1;
