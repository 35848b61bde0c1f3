/** Floats above the page and opens the products that complete the look. Explains itself once. */
import { use, useEffect, useEffectEvent, useRef } from 'react';
import { Pressable, Text, View } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { getSTLTitle } from '@/config/shops';
import { isTyping } from '@/platform/focus';
import { newGaEventTracker } from '@/services/reports';
import { getKey, setKey } from '@/services/storage';
import { createStyles } from '@/ui/theme';
import { inkOnBrand } from '@/ui/theme/brand';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { CompactText } from '@/ui/views/CompactText';
import { Tip, useTip } from '@/ui/views/ExplanationButton';
import { Icon } from '@/ui/views/Icon';
import { HasOverlayContext } from '@/ui/views/Overlay';

const SEEN = 'stl_tooltip';
const TIP_TIME = 3000;
const SIDE = 44;
const EDGE = 8;
/** So much of the page's lower end lies below the button. */
export const LOOK_BUTTON_ROOM = SIDE + 2 * EDGE;

const title = getSTLTitle(BUILD_CONCEPT);
const whole = BUILD_CONCEPT === 'nesterra' ? 'collection' : 'look';

interface Props {
  /** Says its name only while the page stands at its top. */
  isAtTop: boolean;
  onOpen: () => void;
}

function useFirstTimeTip() {
  const { anchor, place, show, hide } = useTip();
  const isCovered = use(HasOverlayContext);
  const wasShown = useRef(false);
  const showOnce = useEffectEvent(() => {
    wasShown.current = true;
    void setKey(SEEN, 'true');
    show();
  });
  const hideInTime = useEffectEvent(hide);
  useEffect(() => {
    if (isCovered || wasShown.current) return;
    let isLeft = false;
    void getKey(SEEN).then((seen) => {
      if (!seen && !isLeft && !isTyping()) showOnce();
    });
    return () => {
      isLeft = true;
    };
  }, [isCovered]);
  useEffect(() => {
    if (!place) return;
    const timer = setTimeout(hideInTime, TIP_TIME);
    return () => clearTimeout(timer);
  }, [place]);
  return { anchor, place, hide };
}

export function LookButton({ isAtTop, onOpen }: Props) {
  const { anchor, place, hide } = useFirstTimeTip();
  const open = () => {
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
    <>
      <Pressable
        ref={anchor}
        accessibilityRole="button"
        accessibilityLabel={title}
        onPress={open}
        style={({ pressed }) => [styles.button, pressed && styles.pressed]}
      >
        <Icon name="look" color={inkOnBrand} />
        {isAtTop && <CompactText style={styles.title}>{title}</CompactText>}
      </Pressable>
      {place && (
        <Tip label={title} place={place} onClose={hide}>
          <View style={styles.head}>
            <Icon name="look" />
            <Text style={styles.heading}>{title}</Text>
          </View>
          <AnnouncedText testID="shop_the_look_tool_tip_message" style={styles.text}>
            {`Click to view the complete ${whole} seen on the model and easily add it to your basket`}
          </AnnouncedText>
          <Pressable
            testID="shop_the_look_tool_tip_got_it_button"
            accessibilityRole="button"
            onPress={hide}
            style={styles.gotIt}
          >
            <Text style={styles.gotItText}>GOT IT</Text>
          </Pressable>
        </Tip>
      )}
    </>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  /** Small and near the corner: the page has buttons at its edge too. */
  button: {
    position: 'absolute',
    right: EDGE,
    bottom: EDGE,
    minWidth: SIDE,
    minHeight: SIDE,
    paddingHorizontal: 10,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderRadius: SIDE / 2,
    backgroundColor: palette.primary.main,
    boxShadow: '0 2px 8px #00000040',
  },
  pressed: { opacity: 0.8 },
  title: { fontFamily: typography.fontFamilySemibold, fontSize: 14, color: inkOnBrand },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  heading: { flexShrink: 1, ...texts.title },
  text: texts.body,
  gotIt: { minHeight: 44, marginBottom: -12, alignItems: 'flex-end', justifyContent: 'center' },
  gotItText: { fontFamily: typography.fontFamilyBold, fontSize: 14, color: palette.text.primary },
}));
