/** The lines that open what the product page tells at more length. One shop joins them in a dialog with tabs. */
import { type ReactNode, useState } from 'react';
import { ScrollView, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { UnknownAction } from 'redux';
import { BUILD_CONCEPT } from '@/config/build';
import { createStyles } from '@/ui/theme';
import { openDimensionDialog, openFeatureDialog, openOverviewDialog } from '../../state/productDialogs';
import { productLabels } from '../../state/productLabels';
import { productPageResponse } from '../../state/productPage';
import { DetailsPage } from '../DetailsPage';
import { InfoRow } from '../InfoRow';
import { NqDimensions } from './Dimensions';
import { OverView } from './OverView';

const hasTabs = BUILD_CONCEPT === 'nesterra';

interface Props {
  title: string;
  testIDs: { row: string; title: string; arrow: string; page?: string; close?: string; heading?: string };
  /** Opens the dialog with tabs instead, where the shop has one. */
  openTab?: () => UnknownAction;
  children?: ReactNode;
}

function Line({ title, testIDs, openTab, children }: Props) {
  const dispatch = useDispatch();
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <InfoRow
        title={title}
        testID={testIDs.row}
        titleTestID={testIDs.title}
        arrowTestID={testIDs.arrow}
        onPress={() => (hasTabs && openTab ? dispatch(openTab()) : setOpen(true))}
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

export const OverviewDialog = () => (
  <Line
    title={productLabels.overview}
    openTab={openOverviewDialog}
    testIDs={{
      row: 'pdp_details_overview_main_container_touchable_item',
      title: 'pdp_details_overview_main_container_title_overview',
      arrow: 'pdp_details_overview_main_container_arrow_in_overview',
      page: 'pdp_details_overview_modal_component',
      close: 'pdp_details_overview_modal_close_icon_container',
      heading: 'pdp_details_overview_modal_container_heading',
    }}
  >
    <OverView />
  </Line>
);

/** As it comes: a note is no markup. */
export const StyleNote = () => (
  <Text style={styles.note}>{useSelector(productPageResponse).data.styleNote}</Text>
);

export function StyleNoteDialog() {
  const { styleNote } = useSelector(productPageResponse).data;
  if (!styleNote) return null;
  const id = 'pdp_details_style_note';
  return (
    <Line title={productLabels.styleNote} testIDs={{ row: id, title: `${id}_title`, arrow: `${id}_arrow` }}>
      <StyleNote />
    </Line>
  );
}

export function NqFeaturesDialog() {
  const { featureModule } = useSelector(productPageResponse).data;
  if (!hasTabs || !featureModule?.length) return null;
  const id = 'pdp_details_nq_features_section';
  return (
    <Line
      title="Features"
      openTab={openFeatureDialog}
      testIDs={{ row: `${id}_action`, title: `${id}_title`, arrow: `${id}_right_arrow_icon` }}
    />
  );
}

export function NqDimensionDialog() {
  const { extraProductDetails } = useSelector(productPageResponse).data;
  if (!extraProductDetails?.dimensions) return null;
  const id = 'pdp_details_nq_dimensions_section';
  return (
    <Line
      title="Dimensions"
      openTab={openDimensionDialog}
      testIDs={{
        row: `${id}_action`,
        title: `${id}_text`,
        arrow: `${id}_right_arrow_icon`,
        page: 'pdp_details_nq_dimensions_header_component',
        close: `${id}_modal_close_action`,
        heading: `${id}_title`,
      }}
    >
      <NqDimensions />
    </Line>
  );
}

export function DSVInfo() {
  const { sellerName } = useSelector(productPageResponse).data;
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
  note: {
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
