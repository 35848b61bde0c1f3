import { Asset } from 'expo-asset';
import { StyleSheet } from 'react-native';
import type { PictureProps } from './Picture';

/** The browser's own element: a list that scrolls draws dozens of them within a moment. */
export function Picture({ source, style, onError, testID }: PictureProps) {
  const address = typeof source === 'string' ? source : Asset.fromModule(source).uri;
  return (
    <img
      // One that is used again would show its last picture until the next has come.
      key={address}
      src={address}
      alt=""
      decoding="async"
      draggable={false}
      onError={onError}
      data-testid={testID}
      style={{ objectFit: 'cover', ...StyleSheet.flatten(style) } as object}
    />
  );
}
