import type { ImageStyle, StyleProp } from 'react-native';
import { theme } from '../theme';
import type { LoadingImages } from './shopImages';

export interface RemoteImageProps {
  /** Production URL of an image, or an image file of the app. */
  source?: string | number;
  style?: StyleProp<ImageStyle>;
  fit?: 'cover' | 'contain';
  /** Position of an image that doesn't fill its frame. */
  position?: 'center' | 'left';
  /** Description for screen readers. Leave it out if the text beside or around the image says the same. */
  alt?: string;
  /**
   * Whether the image's size is still unknown. Then its frame has the wrong shape, and would cut off parts of the
   * image.
   */
  isSizeUnknown?: boolean;
  /** Name of the placeholder that is shown while this image loads, or if it fails to load. It is never cropped. */
  placeholderName?: keyof LoadingImages;
  /** Keeps the full resolution, because the shopper can zoom in. */
  isEnlarged?: boolean;
  /** Receives the image's original size. */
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

/** Background colour around the placeholder, which rarely has the shape of its frame. */
export const placeholderColor = theme.palette.background.grey1;
