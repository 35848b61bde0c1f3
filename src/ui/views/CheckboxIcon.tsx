import { View } from 'react-native';
import { createStyles } from '../theme';
import { cornerRadius, textColorOnBrand } from '../theme/brand';
import { Icon } from './Icon';

interface Props {
  isChecked: boolean;
  testID?: string;
}

/** Box of a checkbox. It can't be tapped itself: the row around it is the control. */
export const CheckboxIcon = (props: Props) => (
  <View testID={props.testID} style={[styles.box, props.isChecked && styles.checked]}>
    {props.isChecked && <Icon name="tick" size={16} color={textColorOnBrand} />}
  </View>
);

const styles = createStyles(({ palette }) => ({
  box: {
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderRadius: Math.min(cornerRadius, 4),
    borderColor: palette.common.greyLine,
  },
  checked: { borderColor: palette.primary.main, backgroundColor: palette.primary.main },
}));
