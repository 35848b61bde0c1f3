/** Shows an image of the app in a single colour. It is only decoration, so screen readers skip it. */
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
    // These images are few and small, so they can stay in memory.
    cachePolicy="memory-disk"
    style={style}
  />
);

/** Does nothing on phones, because the images are part of the app there. */
export const prefetchImage: (source: number) => unknown = () => undefined;
