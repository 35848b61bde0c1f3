/** Rows of the product page that open more details. Nesterra shows the details together in one dialog with tabs. */
import { type ReactNode, useState } from 'react';
import { ScrollView, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { UnknownAction } from 'redux';
import { BUILD_CONCEPT } from '@/config/build';
import { createStyles } from '@/ui/theme';
import { openDimensionDialog, openFeatureDialog, openOverviewDialog } from '../../state/productDialogs';
import { productLabels } from '../../state/productLabels';
import { getProductPageResponse } from '../../state/productPage';
import { DetailsPage } from '../DetailsPage';
import { InfoRow } from '../InfoRow';
import { ProductDimensions } from './Dimensions';
import { ProductOverview } from './ProductOverview';

const hasTabbedDialog = BUILD_CONCEPT === 'nesterra';

interface Props {
  title: string;
  testIDs: { row: string; title: string; arrow: string; page?: string; close?: string; heading?: string };
  /** Creates the action that opens this row's tab in Nesterra's dialog. Other shops open a page with `children`. */
  createOpenTabAction?: () => UnknownAction;
  children?: ReactNode;
}

/** Row that opens its details: in Nesterra in a tab of the common dialog, in other shops on a page of their own. */
function InfoRowWithPage({ title, testIDs, createOpenTabAction, children }: Props) {
  const dispatch = useDispatch();
  const [isOpen, setOpen] = useState(false);
  const openDetails = () => {
    if (hasTabbedDialog && createOpenTabAction) dispatch(createOpenTabAction());
    else setOpen(true);
  };
  return (
    <>
      <InfoRow
        title={title}
        testID={testIDs.row}
        titleTestID={testIDs.title}
        arrowTestID={testIDs.arrow}
        onPress={openDetails}
      />
      {isOpen && (
        <DetailsPage
          title={title}
          onClose={() => setOpen(false)}
          testID={testIDs.page}
          closeTestID={testIDs.close}
          titleTestID={testIDs.heading}
        >
          <ScrollView keyboardShouldPersistTaps="handled">{children}</ScrollView>
        </DetailsPage>
      )}
    </>
  );
}

/** Row that opens a dialog with the product's overview. */
export const OverviewRow = () => (
  <InfoRowWithPage
    title={productLabels.overview}
    createOpenTabAction={openOverviewDialog}
    testIDs={{
      row: 'pdp_details_overview_main_container_touchable_item',
      title: 'pdp_details_overview_main_container_title_overview',
      arrow: 'pdp_details_overview_main_container_arrow_in_overview',
      page: 'pdp_details_overview_modal_component',
      close: 'pdp_details_overview_modal_close_icon_container',
      heading: 'pdp_details_overview_modal_container_heading',
    }}
  >
    <ProductOverview />
  </InfoRowWithPage>
);

/** Shows the style note as plain text, because it isn't HTML. */
export const StyleNote = () => (
  <Text style={styles.styleNote}>{useSelector(getProductPageResponse).data.styleNote}</Text>
);

/** Row that opens a dialog with the style note, which only some products have. */
export function StyleNoteRow() {
  const { styleNote } = useSelector(getProductPageResponse).data;
  if (!styleNote) return null;
  const id = 'pdp_details_style_note';
  return (
    <InfoRowWithPage
      title={productLabels.styleNote}
      testIDs={{ row: id, title: `${id}_title`, arrow: `${id}_arrow` }}
    >
      <StyleNote />
    </InfoRowWithPage>
  );
}

/**
 * Row that opens the features in the dialog with tabs. Only Nesterra has this dialog, so other shops don't show the
 * row.
 */
export function FeaturesRow() {
  const { featureModule } = useSelector(getProductPageResponse).data;
  if (!hasTabbedDialog || !featureModule?.length) return null;
  const id = 'pdp_details_nq_features_section';
  return (
    <InfoRowWithPage
      title="Features"
      createOpenTabAction={openFeatureDialog}
      testIDs={{ row: `${id}_action`, title: `${id}_title`, arrow: `${id}_right_arrow_icon` }}
    />
  );
}

/** Row that opens a dialog with the dimensions. All shops show it, although its test ids mention "nq" (Nesterra). */
export function DimensionsRow() {
  const { extraProductDetails } = useSelector(getProductPageResponse).data;
  if (!extraProductDetails?.dimensions) return null;
  const id = 'pdp_details_nq_dimensions_section';
  return (
    <InfoRowWithPage
      title="Dimensions"
      createOpenTabAction={openDimensionDialog}
      testIDs={{
        row: `${id}_action`,
        title: `${id}_text`,
        arrow: `${id}_right_arrow_icon`,
        page: 'pdp_details_nq_dimensions_header_component',
        close: `${id}_modal_close_action`,
        heading: `${id}_title`,
      }}
    >
      <ProductDimensions />
    </InfoRowWithPage>
  );
}

/** Shows the name of the product's seller, if the backend has sent one. */
export function SellerName() {
  const { sellerName } = useSelector(getProductPageResponse).data;
  if (!sellerName) return null;
  const id = 'pdp_details_dsv_info_main_container';
  return (
    <View testID={id} style={styles.seller}>
      <Text testID={`${id}_text1`} style={styles.soldBy}>
        {productLabels.soldBy}
      </Text>
      <Text testID={`${id}_text2`} style={styles.sellerName} numberOfLines={2}>
        {sellerName}
      </Text>
    </View>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  styleNote: {
    padding: 16,
    fontFamily: typography.fontFamily,
    fontSize: 14,
    lineHeight: 21,
    color: palette.text.primary,
  },
  seller: { flexDirection: 'row', gap: 8, padding: 16 },
  soldBy: texts.title,
  sellerName: {
    flexShrink: 1,
    fontFamily: typography.fontFamily,
    fontSize: 16,
    color: palette.text.primary,
  },
}));

/** Names under which the web shop uses this code. */
export {
  DimensionsRow as NqDimensionDialog,
  FeaturesRow as NqFeaturesDialog,
  OverviewRow as OverviewDialog,
  SellerName as DSVInfo,
  StyleNoteRow as StyleNoteDialog,
};
