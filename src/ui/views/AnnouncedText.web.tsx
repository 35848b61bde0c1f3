import { Text, type TextProps } from 'react-native';

/** A browser says by itself what comes up with this role. */
export const AnnouncedText = (props: TextProps) => <Text accessibilityRole="alert" {...props} />;
