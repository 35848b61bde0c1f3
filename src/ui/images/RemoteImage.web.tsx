import { Asset } from 'expo-asset';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { toSandboxUrlIfNeeded } from '@/platform/hosts';
import { placeholderColor, type RemoteImageProps } from './imageProps';
import { getLoadingImage } from './shopImages';
import { useImageRetry } from './useImageRetry';

const toUrl = (source: string | number) =>
  typeof source === 'string' ? toSandboxUrlIfNeeded(source) : Asset.fromModule(source).uri;

const tryToFetchImage = (url: string) =>
  new Promise<boolean>((resolve) => {
    const image = new Image();
    image.onload = () => resolve(true);
    image.onerror = () => resolve(false);
    image.src = url;
  });

/** Styles that every view of React Native has by default. */
const BASE_STYLE = {
  boxSizing: 'border-box',
  display: 'block',
  flexShrink: 0,
  minWidth: 0,
  minHeight: 0,
} as const;

/** Returns a background with the placeholder. It is visible until the image above it has loaded. */
const getPlaceholderStyle = (placeholderUrl: string) => ({
  backgroundColor: placeholderColor,
  backgroundImage: `url("${placeholderUrl}")`,
  backgroundPosition: 'center',
  backgroundRepeat: 'no-repeat',
  backgroundSize: 'contain',
});

/** Shows an image with the browser's own element, because a scrolling list renders dozens of images at once. */
export function RemoteImage({
  source = '',
  style,
  fit = 'cover',
  position = 'center',
  isSizeUnknown,
  alt = '',
  placeholderName,
  onLoad,
  onError,
  testID,
}: RemoteImageProps) {
  const [brokenSource, setBrokenSource] = useState<string | number>();
  const hasNoImage = !source || source === brokenSource;
  const failedUrl = source && hasNoImage ? toUrl(source) : undefined;
  useImageRetry(failedUrl, tryToFetchImage, () => setBrokenSource(undefined));
  const placeholderUrl = placeholderName && toUrl(getLoadingImage(placeholderName));
  const ownStyle = StyleSheet.flatten(style) ?? {};
  const placeholderStyle = placeholderUrl && getPlaceholderStyle(placeholderUrl);
  const fullStyle = { ...BASE_STYLE, ...placeholderStyle, ...ownStyle } as object;
  // Without a valid URL, an `img` element would show the browser's own error icon.
  if (hasNoImage)
    return <div {...(alt && { role: 'img', 'aria-label': alt })} data-testid={testID} style={fullStyle} />;

  const url = toUrl(source);
  return (
    <img
      // Without a new element, the previous image would stay visible until the next one has loaded.
      key={url}
      src={url}
      alt={alt}
      decoding="async"
      draggable={false}
      onLoad={({ currentTarget: image }) => {
        // The placeholder would be visible through transparent parts. Changing the element directly avoids a render.
        const removePlaceholder = () => {
          image.style.backgroundImage = 'none';
          image.style.backgroundColor = String(ownStyle.backgroundColor ?? '');
        };
        // The browser needs some time to decode a large image before it can draw it.
        image.decode().then(removePlaceholder, removePlaceholder);
        onLoad?.({ width: image.naturalWidth, height: image.naturalHeight });
      }}
      onError={() => {
        setBrokenSource(source);
        onError?.();
      }}
      data-testid={testID}
      // While its size is unknown, the image is moved out of its frame, because it would look cropped there.
      style={{ ...fullStyle, objectFit: fit, objectPosition: isSizeUnknown ? '200vw' : position }}
    />
  );
}
