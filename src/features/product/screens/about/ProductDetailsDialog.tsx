/** Nesterra's dialog with all details of a product, in tabs. */
import { type ReactNode, useRef } from 'react';
import { Pressable, ScrollView, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { UnknownAction } from 'redux';
import { createStyles } from '@/ui/theme';
import {
  closeDetailsDialog,
  getDetailsDialog,
  openDimensionDialog,
  openFeatureDialog,
  openOverviewDialog,
  openReviewDialog,
  openStylenoteDialog,
} from '../../state/productDialogs';
import { productLabels } from '../../state/productLabels';
import { getProductPageResponse } from '../../state/productPage';
import { DetailsPage } from '../DetailsPage';
import { ReviewsContent } from '../reviews/ReviewsContent';
import { ProductDimensions } from './Dimensions';
import { ProductFeatures } from './Features';
import { StyleNote } from './InfoRows';
import { ProductOverview } from './ProductOverview';

interface Tab {
  panel: 'overview' | 'stylenote' | 'review' | 'feature' | 'dimension';
  label: string;
  /** Part of the tab's test id. */
  testIDPart: string;
  open: () => UnknownAction;
  content: ReactNode;
}

/** Distance in points that stays visible to the left of the selected tab. */
const TAB_SCROLL_MARGIN = 100;

const TABS: readonly Tab[] = [
  {
    panel: 'overview',
    label: 'Overview',
    testIDPart: 'overview',
    open: openOverviewDialog,
    content: <ProductOverview />,
  },
  {
    panel: 'stylenote',
    label: productLabels.styleNote,
    testIDPart: 'styleNote',
    open: openStylenoteDialog,
    content: <StyleNote />,
  },
  {
    panel: 'review',
    label: 'Reviews',
    testIDPart: 'review',
    open: openReviewDialog,
    content: <ReviewsContent />,
  },
  {
    panel: 'feature',
    label: 'Features',
    testIDPart: 'features',
    open: openFeatureDialog,
    content: <ProductFeatures />,
  },
  {
    panel: 'dimension',
    label: 'Dimensions',
    testIDPart: 'dimensions',
    open: openDimensionDialog,
    content: <ProductDimensions />,
  },
];

export function ProductDetailsDialog() {
  const dispatch = useDispatch();
  const tabBar = useRef<ScrollView>(null);
  const dialog = useSelector(getDetailsDialog);
  const { styleNote, featureModule, extraProductDetails } = useSelector(getProductPageResponse).data;
  if (!dialog.detailsOpen) return null;

  const hiddenPanels = [
    !styleNote && 'stylenote',
    !featureModule?.length && 'feature',
    !extraProductDetails?.dimensions && 'dimension',
  ];
  const tabs = TABS.filter(({ panel }) => !hiddenPanels.includes(panel));
  const selectedTab = tabs.find(({ panel }) => dialog[panel]);
  return (
    <DetailsPage title={productLabels.header} onClose={() => dispatch(closeDetailsDialog())}>
      <View testID="product_details_main_container" style={styles.strip} accessibilityRole="tablist">
        <ScrollView
          ref={tabBar}
          testID="product_details_scroll_view"
          horizontal
          showsHorizontalScrollIndicator={false}
          contentContainerStyle={styles.tabs}
        >
          {tabs.map(({ panel, label, testIDPart, open }) => {
            const isSelected = dialog[panel];
            return (
              <Pressable
                key={panel}
                testID={`product_details_${testIDPart}_container_button_touchable`}
                accessibilityRole="tab"
                aria-selected={isSelected}
                // Scrolls to the selected tab, which may be outside the screen when the dialog opens.
                onLayout={({ nativeEvent: { layout } }) => {
                  if (isSelected)
                    tabBar.current?.scrollTo({ x: layout.x - TAB_SCROLL_MARGIN, animated: false });
                }}
                onPress={() => dispatch(open())}
                style={[styles.tab, isSelected && styles.activeTab]}
              >
                <Text
                  testID={`product_details_${testIDPart}_text`}
                  style={[styles.label, isSelected && styles.activeLabel]}
                >
                  {label}
                </Text>
              </Pressable>
            );
          })}
        </ScrollView>
      </View>
      {/* The key creates a new view for each tab, so that every tab starts at its top. */}
      <ScrollView key={selectedTab?.panel} keyboardShouldPersistTaps="handled">
        {selectedTab?.content}
      </ScrollView>
    </DetailsPage>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  strip: { borderBottomWidth: 1, borderBottomColor: palette.divider },
  tabs: { paddingHorizontal: 8 },
  tab: {
    height: 44,
    paddingHorizontal: 12,
    justifyContent: 'center',
    borderBottomWidth: 4,
    borderBottomColor: 'transparent',
  },
  activeTab: { borderBottomColor: palette.primary.main },
  label: { fontFamily: typography.fontFamily, fontSize: 16, color: palette.text.primary },
  activeLabel: { fontFamily: typography.fontFamilySemibold },
}));

/** Names under which the web shop uses this code. */
export { ProductDetailsDialog as ProductDetail };
