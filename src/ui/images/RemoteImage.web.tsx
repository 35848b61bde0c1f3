import { Asset } from 'expo-asset';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { toReachableUrl } from '@/platform/hosts';
import { ground, type RemoteImageProps } from './imageProps';
import { getLoadingPicture } from './shopImages';
import { useImageRetry } from './useImageRetry';

const addressOf = (source: string | number) =>
  typeof source === 'string' ? toReachableUrl(source) : Asset.fromModule(source).uri;

const fetchPicture = (address: string) =>
  new Promise<boolean>((resolve) => {
    const picture = new Image();
    picture.onload = () => resolve(true);
    picture.onerror = () => resolve(false);
    picture.src = address;
  });

/** What React Native takes for granted of every view. */
const BASE = { boxSizing: 'border-box', display: 'block', flexShrink: 0, minWidth: 0, minHeight: 0 } as const;

/** Lies below the picture until that has come. */
const late = (standIn: string) => ({
  backgroundColor: ground,
  backgroundImage: `url("${standIn}")`,
  backgroundPosition: 'center',
  backgroundRepeat: 'no-repeat',
  backgroundSize: 'contain',
});

/** The browser's own element: a list that scrolls draws dozens of them within a moment. */
export function RemoteImage({
  source = '',
  style,
  fit = 'cover',
  position = 'center',
  isShapeless,
  alt = '',
  imageLoader,
  onLoad,
  onError,
  testID,
}: RemoteImageProps) {
  const [broken, setBroken] = useState<string | number>();
  const isBroken = !source || source === broken;
  useImageRetry(source && isBroken ? addressOf(source) : undefined, fetchPicture, () => setBroken(undefined));
  const standIn = imageLoader && addressOf(getLoadingPicture(imageLoader));
  const own = StyleSheet.flatten(style) ?? {};
  const look = { ...BASE, ...(standIn && late(standIn)), ...own } as object;
  // Without an address, or with a wrong one, the browser would draw a sign of its own.
  if (isBroken)
    return <div {...(alt && { role: 'img', 'aria-label': alt })} data-testid={testID} style={look} />;

  const address = addressOf(source);
  return (
    <img
      // One that is used again would show its last picture until the next has come.
      key={address}
      src={address}
      alt={alt}
      decoding="async"
      draggable={false}
      onLoad={({ currentTarget: picture }) => {
        // It would shine through whatever is transparent. This way nothing is drawn anew.
        const uncover = () => {
          picture.style.backgroundImage = 'none';
          picture.style.backgroundColor = String(own.backgroundColor ?? '');
        };
        // A large one is there some time before it can be drawn.
        picture.decode().then(uncover, uncover);
        onLoad?.({ width: picture.naturalWidth, height: picture.naturalHeight });
      }}
      onError={() => {
        setBroken(source);
        onError?.();
      }}
      data-testid={testID}
      style={{ ...look, objectFit: fit, objectPosition: isShapeless ? '200vw' : position }}
    />
  );
}
