/** A picture that comes with the app, shown in one colour. It only decorates: what it stands for is said around it. */
import { Image } from 'expo-image';
import type { TintedImageProps } from './imageProps';

export const TintedImage = ({ source, color, fit = 'contain', style, testID }: TintedImageProps) => (
  <Image
    testID={testID}
    accessible={false}
    accessibilityLabel=""
    source={source}
    tintColor={color}
    contentFit={fit}
    // They are few and small, and stand everywhere.
    cachePolicy="memory-disk"
    style={style}
  />
);

/** Phones have it. */
export const prefetchImage: (source: number) => unknown = () => undefined;
