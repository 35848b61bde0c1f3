import { useState } from 'react';
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { HtmlPage } from '@/platform/htmlPage';
import { reportAnalyticsEvent } from '@/services/reports';
import { useRequest } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { LoadingOrError } from '@/ui/views/LoadingOrError';
import { Spinner } from '@/ui/views/Spinner';
import { TextButton } from '@/ui/views/TextButton';
import { getProductForm } from '../../state/productForm';
import { productLabels } from '../../state/productLabels';
import { getProductPageResponse } from '../../state/productPage';
import { sizeGuide } from '../../state/sizes';
import { DetailsPage } from '../DetailsPage';
import { InfoRow } from '../InfoRow';
import { createSizeChartPage } from './createSizeChartPage';

const TEST_ID = 'pdp_details_size_and_fitting_container';

function SizeChart({ sizeGuideCode, onClose }: { sizeGuideCode: string; onClose: () => void }) {
  const chart = useRequest(sizeGuide, { sizeGuideCode });
  return (
    <DetailsPage
      title={productLabels.sizeFitting}
      onClose={onClose}
      testID={`${TEST_ID}_modal_main_container`}
      titleTestID={`${TEST_ID}_modal_title`}
      closeTestID={`${TEST_ID}_modal_close_button_touchable`}
      closeIconTestID={`${TEST_ID}_modal_close_button_image`}
    >
      {chart.fetched && !chart.error ? (
        <HtmlPage
          html={createSizeChartPage(chart.data)}
          title={productLabels.sizeFitting}
          testID={`${TEST_ID}_modal_web_view_component`}
        />
      ) : (
        <LoadingOrError requestState={chart}>
          <Spinner style={styles.page} />
        </LoadingOrError>
      )}
    </DetailsPage>
  );
}

const OPENER_TEST_ID = `${TEST_ID}_touchable_component`;

/** Line above the sizes with the chosen size and a link to the size chart. */
const ChosenSizeWithLink = ({ onOpen }: { onOpen: () => void }) => (
  <View style={styles.line}>
    <Text testID="size_label_text" style={styles.size} numberOfLines={1}>
      {`${productLabels.size} :  ${useSelector(getProductForm).size.size ?? ''}`}
    </Text>
    <TextButton
      label={productLabels.sizeGuide}
      onPress={onOpen}
      testID={OPENER_TEST_ID}
      labelTestID={`${OPENER_TEST_ID}_title_text`}
    />
  </View>
);

const SizeChartRow = ({ onOpen }: { onOpen: () => void }) => (
  <InfoRow
    title={productLabels.sizeFitting}
    onPress={onOpen}
    testID={OPENER_TEST_ID}
    titleTestID={`${OPENER_TEST_ID}_title_text`}
    arrowTestID={`${OPENER_TEST_ID}_rightArrow`}
  />
);

/** Dialog with the size chart, and what opens it: a link above the sizes if the `type` is "button", otherwise a row. */
export function SizeChartLink({ type }: { type?: 'button' }) {
  const { sizeGuideCode, name = '' } = useSelector(getProductPageResponse).data;
  const [isOpen, setOpen] = useState(false);
  if (!sizeGuideCode) return null;

  const openSizeGuide = () => {
    setOpen(true);
    void reportAnalyticsEvent({ eventAction: name, productName: name }, 'productPDPSizeGuideClick');
  };
  const Opener = type === 'button' ? ChosenSizeWithLink : SizeChartRow;
  return (
    <View testID={TEST_ID}>
      <Opener onOpen={openSizeGuide} />
      {isOpen && <SizeChart sizeGuideCode={sizeGuideCode} onClose={() => setOpen(false)} />}
    </View>
  );
}

const styles = createStyles(({ texts }) => ({
  page: { flex: 1 },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
  },
  size: {
    flexShrink: 1,
    ...texts.strong,
  },
}));

/** Names under which the web shop uses this code. */
export { SizeChartLink as SizeFittingDialog };
