import { Text, View } from 'react-native';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { createStyles } from '@/ui/theme';
import type { CartCombo } from '../../state/cartItems';

const MAX_IMAGES = 4;

interface Props extends Pick<CartCombo, 'images'> {
  /** Prefix of the test ids. */
  testID?: string;
}

export function ComboImages({ images, testID }: Props) {
  const getTestID = (part: string) => testID && `${testID}.${part}`;
  return (
    <View testID={getTestID('CONTAINER')} style={styles.pictures}>
      {images.slice(0, MAX_IMAGES).map(({ carousel }, index) => (
        <RemoteImage
          key={`${carousel}${index}`}
          testID={getTestID('IMAGE')}
          source={carousel}
          fit="contain"
          placeholderName="loading_rect_150@2x.png"
          style={styles.picture}
        />
      ))}
      {images.length > MAX_IMAGES && (
        <Text
          testID={getTestID('MORE_TEXT')}
          style={styles.more}
        >{`+ ${images.length - MAX_IMAGES} more`}</Text>
      )}
    </View>
  );
}

const styles = createStyles(({ texts }) => ({
  pictures: { width: 88, flexDirection: 'row', flexWrap: 'wrap', gap: 4, alignContent: 'flex-start' },
  picture: { width: 42, height: 60, borderRadius: 4, overflow: 'hidden' },
  more: { ...texts.strong, width: '100%', fontSize: 12, textAlign: 'center' },
}));
