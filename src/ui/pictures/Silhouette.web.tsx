import { Asset } from 'expo-asset';
import { StyleSheet } from 'react-native';
import type { SilhouetteProps } from './pictureProps';

const fetched = new Set<string>();

/** The browser asks for a mask only once it is in sight, but the first screen is drawn before that. */
function fetchAhead(address: string) {
  if (fetched.has(address)) return;
  fetched.add(address);
  const picture = new Image();
  picture.crossOrigin = 'anonymous';
  picture.src = address;
}

/** One element with the colour as its ground, cut out along the picture. */
export function Silhouette({ source, color, fit = 'contain', style, testID }: SilhouetteProps) {
  const address = Asset.fromModule(source).uri;
  fetchAhead(address);
  const look = {
    ...(StyleSheet.flatten(style) as object),
    flexShrink: 0,
    backgroundColor: color,
    mask: `url("${address}") center / ${fit} no-repeat`,
  };
  return <div data-testid={testID} style={look} />;
}
