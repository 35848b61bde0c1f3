import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { logFailure } from '@/platform/log';
import type { RemoteImageProps } from './imageProps';
import { getCache, setCache } from './knownSizes';
import { RemoteImage } from './RemoteImage';

interface Props extends Pick<RemoteImageProps, 'style' | 'alt' | 'imageLoader' | 'testID'> {
  uri?: string;
  resizeMode?: RemoteImageProps['fit'];
  /** Told the picture's own size once it has loaded. */
  onSize?: RemoteImageProps['onLoad'];
}

/** A picture in its own proportions. */
export function AutoSizeImage({
  uri = '',
  style,
  resizeMode,
  imageLoader = 'loading_150@2x.png',
  onSize,
  ...picture
}: Props) {
  const [{ width, height }, setSize] = useState(() => getCache(uri) ?? { width: 0, height: 0 });
  const given = StyleSheet.flatten(style);
  // Phones would follow the proportions even where both sides are given.
  const isOpen = given?.width === undefined || given.height === undefined;
  return (
    <RemoteImage
      {...picture}
      source={uri}
      fit={resizeMode}
      imageLoader={imageLoader}
      isShapeless={!width}
      onLoad={(size) => {
        if (!size.width || !size.height) return;
        setSize(size);
        setCache(uri, size);
        onSize?.(size);
      }}
      onError={() => logFailure('failed to get image size')}
      style={[isOpen && { aspectRatio: width && height ? width / height : 1.5 }, style]}
    />
  );
}
