import type { ComponentProps } from 'react';
import { View } from 'react-native';
import { createStyles } from '../theme';
import { IconButton } from './IconButton';

/** Icon button at the end of a text field. It doesn't make the field taller. */
export const FieldButton = (props: ComponentProps<typeof IconButton>) => (
  <View style={styles.container}>
    <IconButton {...props} />
  </View>
);

const styles = createStyles(() => ({
  container: { marginVertical: -10, marginRight: -10 },
}));
