/*
 * Renders a field that shows the selected option, and a bottom sheet with radio buttons to change
 * it. The parent owns the selection: a tap on an option passes its key to `onSelect`, and the
 * field shows the new text once the parent passes that key back as `selectedKey`. The component
 * itself only remembers whether the sheet is open.
 */
import { useState } from 'react';
import { Pressable, Text, View } from 'react-native';
import { createStyles, theme } from '@/ui/theme';
import { cornerRadius } from '@/ui/theme/brand';
import { BottomSheet } from '@/ui/views/BottomSheet';
import { Icon } from '@/ui/views/Icon';
import { IconButton } from '@/ui/views/IconButton';
import { RadioIcon } from '@/ui/views/RadioIcon';

interface Props {
  /**
   * Small text above the value. It stays visible after a selection, unlike the placeholder.
   */
  label: string;
  /**
   * Heading of the sheet, and also the name that screen readers get for the group of options.
   */
  title: string;
  /** Shown until the shopper has selected an option. */
  placeholder: string;
  /**
   * Keys must be unique, because they identify the option in `selectedKey`, in React's list and in
   * the test IDs.
   */
  options: readonly { key: string; text: string }[];
  /**
   * If this is missing or matches no option, the field shows the placeholder and no radio button
   * is selected.
   */
  selectedKey?: string;
  /**
   * Also called when the shopper taps the option that is already selected, so it must tolerate the
   * same key twice in a row.
   */
  onSelect: (key: string) => void;
  /** Prefix of the test IDs. */
  id: string;
  /**
   * Fades the field and keeps a tap from opening the sheet.
   */
  disabled?: boolean;
}

/** Field with a list of options. It looks like a text field, and opens its options in a bottom sheet. */
export function Picker({
  label,
  title,
  placeholder,
  options,
  selectedKey,
  onSelect,
  id,
  disabled = false,
}: Props) {
  // The sheet is mounted only while this is true, so it is built anew each time it opens.
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  // With the options `{ key: 'a', text: 'First' }` and `{ key: 'b', text: 'Second' }`, the
  // selected key "b" gives "Second", and the key "c" gives `undefined`.
  const selectedText = options.find(({ key }) => key === selectedKey)?.text;
  return (
    <View testID={`${id}CONTAINER`}>
      <Pressable
        testID={`${id}FIELD`}
        style={({ pressed }) => [styles.box, (pressed || disabled) && styles.faded]}
        onPress={() => setOpen(true)}
        disabled={disabled}
        accessibilityRole="button"
      >
        <View style={styles.texts}>
          <Text testID={`${id}LABEL`} style={styles.small}>
            {label}
          </Text>
          <Text style={[styles.value, !selectedText && styles.placeholder]}>
            {selectedText ?? placeholder}
          </Text>
        </View>
        <View style={styles.down}>
          <Icon name="chevron" size={20} color={theme.palette.text.link} />
        </View>
      </Pressable>
      {isOpen && (
        <BottomSheet
          title={title}
          header={{
            headerTestID: `${id}MODAL_HEADER_CONTAINER`,
            headingTestID: `${id}MODAL_HEADER_TITLE`,
            closeButton: (
              <IconButton icon="close" label="Close" onPress={close} testID={`${id}MODAL_HEADER_CLOSE`} />
            ),
          }}
          onClose={close}
          testID={`${id}MODAL_CONTAINER`}
        >
          <View testID={`${id}MODAL_CONTENT`} style={styles.sheet}>
            <View accessibilityRole="radiogroup" accessibilityLabel={title}>
              {options.map(({ key, text }) => (
                <Pressable
                  key={key}
                  testID={`${id}MODAL_ITEM_${key}`}
                  style={({ pressed }) => [styles.option, pressed && styles.faded]}
                  onPress={() => {
                    // The parent hears of the choice before the sheet closes. The close button and
                    // `onClose` call only `close`, so they leave the selection as it was.
                    onSelect(key);
                    close();
                  }}
                  accessibilityRole="radio"
                  aria-checked={key === selectedKey}
                >
                  <RadioIcon isSelected={key === selectedKey} testID={`${id}MODAL_ITEM_MARKER_${key}`} />
                  <Text testID={`${id}MODAL_ITEM_TEXT_${key}`} style={styles.text}>
                    {text}
                  </Text>
                </Pressable>
              ))}
            </View>
          </View>
        </BottomSheet>
      )}
    </View>
  );
}

/**
 * The side padding of `box` grows with the corner radius to keep the text clear of the curve, but
 * is at least 14. A radius of 10 would give 7, so 14 is used; a radius of 30 gives 21. `faded`
 * serves both the field and the options.
 */
const styles = createStyles(({ palette, typography, texts }) => ({
  box: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: Math.max(14, cornerRadius * 0.7),
    paddingVertical: 8,
    borderWidth: 1.5,
    borderRadius: cornerRadius,
    borderColor: palette.common.lightSage,
  },
  faded: { opacity: 0.6 },
  texts: { flex: 1 },
  small: texts.small,
  value: { ...texts.body, fontFamily: typography.fontFamilyMedium, fontSize: 16 },
  placeholder: { color: palette.text.link },
  down: { transform: [{ rotate: '90deg' }] },
  sheet: { paddingHorizontal: 16, paddingBottom: 16 },
  option: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 12 },
  text: { ...texts.body, flex: 1 },
}));
