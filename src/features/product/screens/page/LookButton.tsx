/** Floats above the page and opens the products that complete the look. Explains itself once. */
import { useEffect, useState } from 'react';
import { Pressable, Text, View } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { getSTLTitle } from '@/config/shops';
import { newGaEventTracker } from '@/services/reports';
import { getKey, setKey } from '@/services/storage';
import { createStyles } from '@/ui/theme';
import { inkOnBrand } from '@/ui/theme/brand';
import { Icon } from '@/ui/views/Icon';

const SEEN = 'stl_tooltip';
const TIP_TIME = 3000;
const title = getSTLTitle(BUILD_CONCEPT);
const whole = BUILD_CONCEPT === 'nesterra' ? 'collection' : 'look';

interface Props {
  /** Says its name only while the page stands at its top. */
  isAtTop: boolean;
  onOpen: () => void;
}

function useFirstTimeTip() {
  const [isShown, setShown] = useState(false);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    let isLeft = false;
    void getKey(SEEN).then((seen) => {
      if (seen || isLeft) return;
      void setKey(SEEN, 'true');
      setShown(true);
      timer = setTimeout(() => setShown(false), TIP_TIME);
    });
    return () => {
      isLeft = true;
      clearTimeout(timer);
    };
  }, []);
  return { isShown, hide: () => setShown(false) };
}

export function LookButton({ isAtTop, onOpen }: Props) {
  const tip = useFirstTimeTip();
  const open = () => {
    tip.hide();
    onOpen();
    void newGaEventTracker(
      {
        eventName: 'Shop the look widget click',
        eventCategory: 'Recommendations',
        eventAction: 'STL widget clicked',
      },
      'stlClickEvent',
    );
  };
  return (
    <View style={styles.place}>
      {tip.isShown && (
        <View style={styles.tip}>
          <Text testID="shop_the_look_tool_tip_message" style={styles.tipText} accessibilityRole="alert">
            {`Click to view the complete ${whole} seen on the model and easily add it to your basket`}
          </Text>
          <Pressable
            testID="shop_the_look_tool_tip_got_it_button"
            accessibilityRole="button"
            onPress={tip.hide}
            style={styles.gotIt}
          >
            <Text style={styles.gotItText}>GOT IT</Text>
          </Pressable>
        </View>
      )}
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={title}
        onPress={open}
        style={({ pressed }) => [styles.button, pressed && styles.pressed]}
      >
        <Icon name="look" color={inkOnBrand} />
        {isAtTop && <Text style={styles.title}>{title}</Text>}
      </Pressable>
    </View>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  place: {
    position: 'absolute',
    right: 16,
    bottom: 16,
    left: 16,
    alignItems: 'flex-end',
    gap: 8,
    pointerEvents: 'box-none',
  },
  button: {
    minHeight: 48,
    minWidth: 48,
    paddingHorizontal: 12,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderRadius: 24,
    backgroundColor: palette.primary.main,
    boxShadow: '0 2px 8px #00000040',
  },
  pressed: { opacity: 0.8 },
  title: { fontFamily: typography.fontFamilySemibold, fontSize: 14, color: inkOnBrand },
  tip: {
    maxWidth: 280,
    padding: 16,
    paddingBottom: 4,
    borderRadius: 12,
    backgroundColor: palette.background.white,
    boxShadow: '0 2px 12px #00000033',
  },
  tipText: texts.body,
  gotIt: { minHeight: 44, alignItems: 'flex-end', justifyContent: 'center' },
  gotItText: { fontFamily: typography.fontFamilyBold, fontSize: 14, color: palette.text.primary },
}));
