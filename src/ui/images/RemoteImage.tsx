import { Image } from 'expo-image';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { toSandboxUrlIfNeeded } from '@/platform/hosts';
import { isAndroid } from '@/services/apiUtils';
import { placeholderColor, type RemoteImageProps } from './imageProps';
import { getLoadingImage } from './shopImages';
import { useImageRetry } from './useImageRetry';

const tryToFetchImage = (url: string) => Image.prefetch(url);

/**
 * Android also keeps images in memory, so that they appear at once when the shopper scrolls back. iPhones only use the
 * disk, because they would fill the memory without any limit. GIFs never stay in memory. Otherwise, only one view could
 * show a GIF moving, and a second view with the same GIF would stand still.
 */
const getCachePolicy = (source: string | number) =>
  isAndroid() && !/\.gif\b/i.test(String(source)) ? 'memory-disk' : 'disk';

/**
 * Shows an image of the backend or the app. While it loads, or if it fails, shows the placeholder that
 * `placeholderName` names.
 */
export function RemoteImage({
  source = '',
  style,
  fit = 'cover',
  position,
  isSizeUnknown = false,
  alt = '',
  placeholderName,
  isEnlarged = false,
  onLoad,
  onError,
  testID,
}: RemoteImageProps) {
  const [result, setResult] = useState<{
    source: string | number;
    hasFailed: boolean;
    aspectRatio: number;
  }>();
  const hasResult = result?.source === source;
  const hasNoImage = !source || (hasResult && result.hasFailed);
  const placeholder = placeholderName && getLoadingImage(placeholderName);
  // The placeholder colour is only shown until the image has loaded. It never replaces the caller's own background.
  const hasOwnBackground = StyleSheet.flatten(style)?.backgroundColor !== undefined;
  const usesPlaceholderColor = placeholderName !== undefined && !hasOwnBackground;
  const sourceToLoad = typeof source === 'string' ? toSandboxUrlIfNeeded(source) : source;
  const failedUrl = hasNoImage && typeof sourceToLoad === 'string' ? sourceToLoad : undefined;
  useImageRetry(failedUrl, tryToFetchImage, () => setResult(undefined));
  return (
    <Image
      testID={testID}
      accessible={alt !== ''}
      accessibilityLabel={alt}
      source={hasNoImage ? placeholder : sourceToLoad}
      recyclingKey={String(source)}
      placeholder={placeholder}
      placeholderContentFit="contain"
      contentFit={hasNoImage || isSizeUnknown ? 'contain' : fit}
      contentPosition={position}
      allowDownscaling={!isEnlarged}
      cachePolicy={getCachePolicy(source)}
      onLoad={({ source: { width, height } }) => {
        const isPlaceholder = hasNoImage;
        if (isPlaceholder) return;
        const aspectRatio = width / height;
        // Android reports the size again whenever it draws the image, up to a pixel off. If the difference is larger,
        // the first report came late and was about the previous image in this view.
        const isRepeatedReport = hasResult && Math.abs(aspectRatio / result.aspectRatio - 1) < 0.05;
        if (isRepeatedReport) return;
        // A list contains dozens of images. They render again only if this changes how they look.
        if (usesPlaceholderColor || onLoad || result) setResult({ source, hasFailed: false, aspectRatio });
        onLoad?.({ width, height });
      }}
      onError={() => {
        setResult({ source, hasFailed: true, aspectRatio: 0 });
        onError?.();
      }}
      style={[
        usesPlaceholderColor && (hasNoImage || !hasResult) && { backgroundColor: placeholderColor },
        style,
      ]}
    />
  );
}
