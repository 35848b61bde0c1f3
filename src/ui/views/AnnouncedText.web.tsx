import { Text, type TextProps } from 'react-native';

/** Text that screen readers read aloud when it appears. In a browser, the role is enough. */
export const AnnouncedText = (props: TextProps) => <Text accessibilityRole="alert" {...props} />;
