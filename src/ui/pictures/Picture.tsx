import { Image } from 'expo-image';
import type { ImageStyle, StyleProp } from 'react-native';

export interface PictureProps {
  /** An address to load, or a picture that came with the app. */
  source: string | number;
  style: StyleProp<ImageStyle>;
  onError?: () => void;
  testID?: string;
}

/** For pictures that stand many times in a list. What they show is said beside them. */
export const Picture = ({ source, ...picture }: PictureProps) => (
  <Image source={source} recyclingKey={String(source)} accessible={false} {...picture} />
);
