import { useState } from 'react';
import { TextInput, View } from 'react-native';
import { createStyles, theme } from '@/ui/theme';
import { cornerRadius } from '@/ui/theme/brand';
import { COMPACT_FONT_SCALE } from '@/ui/theme/fontScale';
import { Icon } from '@/ui/views/Icon';

interface Props {
  placeholder: string;
  onSearch: (text: string) => void;
}

/** Search field above a long list. The list shows only what matches the typed text. */
export function SearchBox({ placeholder, onSearch }: Props) {
  const [isFocused, setFocused] = useState(false);
  return (
    <View style={[styles.box, isFocused && styles.focused]} testID="search-box-container">
      {!isFocused && (
        <Icon testID="search-box-searchIcon" name="search" size={20} color={theme.palette.text.link} />
      )}
      <TextInput
        testID="search-box-input"
        style={styles.input}
        maxFontSizeMultiplier={COMPACT_FONT_SCALE}
        placeholder={placeholder}
        placeholderTextColor={theme.palette.text.link}
        accessibilityLabel={placeholder}
        autoCorrect={false}
        onChangeText={onSearch}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
      />
    </View>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  box: {
    height: 48,
    margin: 16,
    marginBottom: 8,
    paddingHorizontal: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    borderWidth: 1,
    borderRadius: Math.min(cornerRadius, 24),
    borderColor: palette.common.lightSage,
  },
  focused: { borderColor: palette.common.black },
  // The input has no outline of its own, because the border around it shows the focus.
  input: {
    flex: 1,
    height: 44,
    padding: 0,
    fontFamily: typography.fontFamily,
    fontSize: 16,
    color: palette.text.primary,
    outlineWidth: 0,
    outlineStyle: 'solid',
  },
}));
