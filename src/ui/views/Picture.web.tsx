import { Asset } from 'expo-asset';
import { StyleSheet } from 'react-native';
import type { PictureProps } from './Picture';

/** The browser's own element: a list that scrolls draws dozens of them within a moment. */
export const Picture = ({ source, style, onError, testID }: PictureProps) => (
  <img
    src={typeof source === 'string' ? source : Asset.fromModule(source).uri}
    alt=""
    decoding="async"
    draggable={false}
    onError={onError}
    data-testid={testID}
    style={{ objectFit: 'cover', ...StyleSheet.flatten(style) } as object}
  />
);
