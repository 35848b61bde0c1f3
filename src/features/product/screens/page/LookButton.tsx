/** Floating button that opens the products of the look. A tip explains the button when the shopper first sees it. */
import { use, useEffect, useEffectEvent, useRef } from 'react';
import { Pressable, Text, View } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { getShopTheLookTitle } from '@/config/shops';
import { isTyping } from '@/platform/focus';
import { reportAnalyticsEvent } from '@/services/reports';
import { readStoredValue, storeValue } from '@/services/storage';
import { createStyles } from '@/ui/theme';
import { textColorOnBrand } from '@/ui/theme/brand';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { CompactText } from '@/ui/views/CompactText';
import { Tooltip, useTooltip } from '@/ui/views/ExplanationButton';
import { Icon } from '@/ui/views/Icon';
import { HasOverlayContext } from '@/ui/views/Overlay';

const TIP_SHOWN_KEY = 'stl_tooltip';
const TIP_DURATION_MS = 3000;
const BUTTON_SIZE = 44;
const BUTTON_MARGIN = 8;
/** Height of the area at the bottom of the page that the button and its margins cover. */
export const FLOATING_LOOK_BUTTON_HEIGHT = BUTTON_SIZE + 2 * BUTTON_MARGIN;

const title = getShopTheLookTitle(BUILD_CONCEPT);
const productSetName = BUILD_CONCEPT === 'nesterra' ? 'collection' : 'look';

interface Props {
  /** Whether the page is scrolled to its top. Only then does the button show its label. */
  isAtTop: boolean;
  onOpen: () => void;
}

/**
 * Shows the tip only once after the app was installed, and only while no overlay covers the page and the shopper isn't
 * typing. `position` is undefined while the tip is hidden.
 */
function useFirstTimeTip() {
  const { anchor, position, show, hide } = useTooltip();
  const hasOverlay = use(HasOverlayContext);
  const wasShown = useRef(false);
  const showOnce = useEffectEvent(() => {
    wasShown.current = true;
    void storeValue(TIP_SHOWN_KEY, 'true');
    show();
  });
  const hideTip = useEffectEvent(hide);
  useEffect(() => {
    if (hasOverlay || wasShown.current) return;
    let isCancelled = false;
    void readStoredValue(TIP_SHOWN_KEY).then((wasShownBefore) => {
      if (!wasShownBefore && !isCancelled && !isTyping()) showOnce();
    });
    return () => {
      isCancelled = true;
    };
  }, [hasOverlay]);
  useEffect(() => {
    if (!position) return;
    const timer = setTimeout(hideTip, TIP_DURATION_MS);
    return () => clearTimeout(timer);
  }, [position]);
  return { anchor, position, hide };
}

export function LookButton({ isAtTop, onOpen }: Props) {
  const { anchor, position, hide } = useFirstTimeTip();
  const open = () => {
    onOpen();
    void reportAnalyticsEvent(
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
        <Icon name="look" color={textColorOnBrand} />
        {isAtTop && <CompactText style={styles.title}>{title}</CompactText>}
      </Pressable>
      {position && (
        <Tooltip label={title} position={position} onClose={hide}>
          <View style={styles.head}>
            <Icon name="look" />
            <Text style={styles.heading}>{title}</Text>
          </View>
          <AnnouncedText testID="shop_the_look_tool_tip_message" style={styles.text}>
            {`Click to view the complete ${productSetName} seen on the model and easily add it to your basket`}
          </AnnouncedText>
          <Pressable
            testID="shop_the_look_tool_tip_got_it_button"
            accessibilityRole="button"
            onPress={hide}
            style={styles.gotIt}
          >
            <Text style={styles.gotItText}>GOT IT</Text>
          </Pressable>
        </Tooltip>
      )}
    </>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  /** Small and close to the corner, so that it doesn't cover the buttons at the edge of the page. */
  button: {
    position: 'absolute',
    right: BUTTON_MARGIN,
    bottom: BUTTON_MARGIN,
    minWidth: BUTTON_SIZE,
    minHeight: BUTTON_SIZE,
    paddingHorizontal: 10,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderRadius: BUTTON_SIZE / 2,
    backgroundColor: palette.primary.main,
    boxShadow: '0 2px 8px #00000040',
  },
  pressed: { opacity: 0.8 },
  title: { fontFamily: typography.fontFamilySemibold, fontSize: 14, color: textColorOnBrand },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  heading: { flexShrink: 1, ...texts.title },
  text: texts.body,
  gotIt: { minHeight: 44, marginBottom: -12, alignItems: 'flex-end', justifyContent: 'center' },
  gotItText: { fontFamily: typography.fontFamilyBold, fontSize: 14, color: palette.text.primary },
}));
