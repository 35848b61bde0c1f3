import { Asset } from 'expo-asset';
import { StyleSheet } from 'react-native';
import type { TintedImageProps } from './imageProps';

/** Images that were loaded early. The browser keeps them only as long as something refers to them. */
const prefetchedImages = new Map<string, HTMLImageElement>();

const getImageUrl = (source: number) => Asset.fromModule(source).uri;

/**
 * Loads an image early. Otherwise, the browser would load a mask only when it becomes visible. The icons of the first
 * screen would then appear late, because that screen is rendered before it becomes visible.
 */
export function prefetchImage(source: number) {
  const url = getImageUrl(source);
  if (prefetchedImages.has(url)) return;
  const image = new Image();
  image.crossOrigin = 'anonymous';
  image.src = url;
  prefetchedImages.set(url, image);
}

/** Shows an image of the app in a single colour, by using the image as a mask for a coloured box. */
export function TintedImage({ source, color, fit = 'contain', style, testID }: TintedImageProps) {
  prefetchImage(source);
  const url = getImageUrl(source);
  const maskedStyle = {
    ...(StyleSheet.flatten(style) as object),
    flexShrink: 0,
    backgroundColor: color,
    // Chrome before 120 supports masks only with this prefix. All other browsers accept it too.
    WebkitMask: `url("${url}") center / ${fit} no-repeat`,
  };
  return <div data-testid={testID} style={maskedStyle} />;
}
