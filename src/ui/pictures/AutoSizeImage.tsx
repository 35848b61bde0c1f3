import { useState } from 'react';
import { logFailure } from '@/platform/log';
import { getCache, setCache } from './knownSizes';
import { Picture } from './Picture';
import type { PictureProps } from './pictureProps';

/** Of a picture that doesn't tell its own. */
const USUAL = { width: 3, height: 2 };

interface Props extends Pick<PictureProps, 'style' | 'alt' | 'imageLoader' | 'testID'> {
  uri?: string;
  resizeMode?: PictureProps['fit'];
  /** Told the picture's own size once it has loaded. */
  onSize?: PictureProps['onLoad'];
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
  const [size, setSize] = useState(() => getCache(uri));
  const { width, height } = size ?? USUAL;
  return (
    <Picture
      {...picture}
      source={uri}
      fit={resizeMode}
      imageLoader={imageLoader}
      isShapeless={!size}
      onLoad={(own) => {
        const isTold = own.width > 0 && own.height > 0;
        setSize(isTold ? own : USUAL);
        if (!isTold) return;
        setCache(uri, own);
        onSize?.(own);
      }}
      onError={() => logFailure('failed to get image size')}
      style={[{ aspectRatio: width / height }, style]}
    />
  );
}
