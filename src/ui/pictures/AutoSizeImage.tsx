import { Image, type ImageContentFit } from 'expo-image';
import { useState } from 'react';
import type { ImageStyle, StyleProp } from 'react-native';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { imageUrlDomainName } from '@/config/shops';
import { reachable } from '@/platform/hosts';
import { logFailure } from '@/platform/log';
import { getCache, setCache } from '@/ui/pictures/knownSizes';

const { country, lang } = runtimePageProps;
/** The shop's own, in several shapes. */
export const loadingPictureNamed = (file: string) =>
  `${imageUrlDomainName}website_images/static-pages/brand_exp/brand2images/loadingimages/${BUILD_CONCEPT}/${country}/${lang}/${file}`;
/** Stands wherever a picture is still on its way. */
export const loadingPicture = reachable(loadingPictureNamed('loading_150@2x.png'));

interface Props {
  uri?: string;
  style?: StyleProp<ImageStyle>;
  resizeMode?: ImageContentFit;
  testID?: string;
  /** Left out where the control around it says what it shows. */
  alt?: string;
  /** Told the picture's own size once it has loaded. */
  onSize?: (size: { width: number; height: number }) => void;
}

/** A picture in its own proportions. The shop's loading picture stands in for one that isn't there. */
export function AutoSizeImage({
  uri = '',
  style,
  resizeMode = 'cover',
  testID = '',
  alt = '',
  onSize,
}: Props) {
  const [{ width, height }, setSize] = useState(() => getCache(uri) ?? { width: 0, height: 0 });
  const [failed, setFailed] = useState<string>();
  const available = uri !== '' && uri !== failed;
  const isSizeKnown = width > 0 && height > 0;
  return (
    <Image
      testID={testID}
      accessibilityLabel={alt}
      source={available ? reachable(uri) : loadingPicture}
      placeholder={loadingPicture}
      placeholderContentFit={resizeMode}
      contentFit={resizeMode}
      onLoad={({ source: { width, height } }) => {
        if (!available || !width || !height) return;
        setSize({ width, height });
        setCache(uri, { width, height });
        onSize?.({ width, height });
      }}
      onError={() => {
        logFailure('failed to get image size');
        setFailed(uri);
      }}
      style={[{ aspectRatio: isSizeKnown ? width / height : 1.5 }, style]}
    />
  );
}
