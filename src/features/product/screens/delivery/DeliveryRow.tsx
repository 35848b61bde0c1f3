import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { Icon, type IconName } from '@/ui/views/Icon';

interface Props {
  icon: IconName;
  title: string;
  text?: string;
  /** Link to more details. */
  children?: ReactNode;
  /** Test id of the row. The icon and the texts get similar test ids, unless you pass the ones below. */
  testID: string;
  iconTestID?: string;
  titleTestID?: string;
  textTestID?: string;
}

/** Row with one fact about the product's delivery or return. */
export const DeliveryRow = ({ icon, title, text, children, testID, ...testIDs }: Props) => (
  <View testID={testID} style={styles.row}>
    <Icon name={icon} size={24} testID={testIDs.iconTestID ?? `${testID}_icon`} />
    <View style={styles.texts}>
      <View style={styles.line}>
        <Text testID={testIDs.titleTestID ?? `${testID}_text1`} style={styles.title}>
          {title}
        </Text>
        {children}
      </View>
      {!!text && (
        <Text testID={testIDs.textTestID ?? `${testID}_text2`} style={styles.text}>
          {text}
        </Text>
      )}
    </View>
  </View>
);

const styles = createStyles(({ texts }) => ({
  row: { flexDirection: 'row', gap: 12, paddingVertical: 12 },
  texts: { flex: 1, gap: 4 },
  line: { flexDirection: 'row', alignItems: 'flex-start', justifyContent: 'space-between', gap: 12 },
  title: { ...texts.strong, flexShrink: 1 },
  text: texts.secondary,
}));
