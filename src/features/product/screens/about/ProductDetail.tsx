/** The home shop's dialog of all that there is to tell of a product, a tab for each kind. */
import { type ReactNode, useRef } from 'react';
import { Pressable, ScrollView, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { UnknownAction } from 'redux';
import { createStyles } from '@/ui/theme';
import {
  closeDetailDialog,
  openDimensionDialog,
  openFeatureDialog,
  openOverviewDialog,
  openReviewDialog,
  openStylenoteDialog,
  productOverview,
} from '../../state/productDialogs';
import { productLabels } from '../../state/productLabels';
import { productPageResponse } from '../../state/productPage';
import { DetailsPage } from '../DetailsPage';
import { ReviewsContent } from '../reviews/ReviewsContent';
import { NqDimensions } from './Dimensions';
import { NqFeatureSection } from './Features';
import { StyleNote } from './InfoRows';
import { OverView } from './OverView';

interface Tab {
  panel: 'overview' | 'stylenote' | 'review' | 'feature' | 'dimension';
  label: string;
  /** As it stands in the tab's id. */
  id: string;
  open: () => UnknownAction;
  content: ReactNode;
}

const TABS: readonly Tab[] = [
  { panel: 'overview', label: 'Overview', id: 'overview', open: openOverviewDialog, content: <OverView /> },
  {
    panel: 'stylenote',
    label: productLabels.styleNote,
    id: 'styleNote',
    open: openStylenoteDialog,
    content: <StyleNote />,
  },
  { panel: 'review', label: 'Reviews', id: 'review', open: openReviewDialog, content: <ReviewsContent /> },
  {
    panel: 'feature',
    label: 'Features',
    id: 'features',
    open: openFeatureDialog,
    content: <NqFeatureSection />,
  },
  {
    panel: 'dimension',
    label: 'Dimensions',
    id: 'dimensions',
    open: openDimensionDialog,
    content: <NqDimensions />,
  },
];

export function ProductDetail() {
  const dispatch = useDispatch();
  const strip = useRef<ScrollView>(null);
  const dialog = useSelector(productOverview);
  const { styleNote, featureModule, extraProductDetails } = useSelector(productPageResponse).data;
  if (!dialog.detailsOpen) return null;

  const hidden = [
    !styleNote && 'stylenote',
    !featureModule?.length && 'feature',
    !extraProductDetails?.dimensions && 'dimension',
  ];
  const tabs = TABS.filter(({ panel }) => !hidden.includes(panel));
  const shown = tabs.find(({ panel }) => dialog[panel]);
  return (
    <DetailsPage title={productLabels.header} onClose={() => dispatch(closeDetailDialog())}>
      <View testID="product_details_main_container" style={styles.strip} accessibilityRole="tablist">
        <ScrollView
          ref={strip}
          testID="product_details_scroll_view"
          horizontal
          showsHorizontalScrollIndicator={false}
          contentContainerStyle={styles.tabs}
        >
          {tabs.map(({ panel, label, id, open }) => (
            <Pressable
              key={panel}
              testID={`product_details_${id}_container_button_touchable`}
              accessibilityRole="tab"
              aria-selected={dialog[panel]}
              // The tab that the dialog opens on may stand beyond the screen's edge.
              onLayout={({ nativeEvent: { layout } }) => {
                if (dialog[panel]) strip.current?.scrollTo({ x: layout.x - 100, animated: false });
              }}
              onPress={() => dispatch(open())}
              style={[styles.tab, dialog[panel] && styles.activeTab]}
            >
              <Text
                testID={`product_details_${id}_text`}
                style={[styles.label, dialog[panel] && styles.activeLabel]}
              >
                {label}
              </Text>
            </Pressable>
          ))}
        </ScrollView>
      </View>
      {/* Each begins at its top. */}
      <ScrollView key={shown?.panel} keyboardShouldPersistTaps="handled">
        {shown?.content}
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
