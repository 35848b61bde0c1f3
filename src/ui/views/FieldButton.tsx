import type { ComponentProps } from 'react';
import { View } from 'react-native';
import { createStyles } from '../theme';
import { IconButton } from './IconButton';

/** Behind what is typed into a text field, which it makes no higher. */
export const FieldButton = (props: ComponentProps<typeof IconButton>) => (
  <View style={styles.place}>
    <IconButton {...props} />
  </View>
);

const styles = createStyles(() => ({
  place: { marginVertical: -10, marginRight: -10 },
}));
