/** Section of the product page where the shopper chooses a colour and size and sees the stock and benefits. */
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { Icon } from '@/ui/views/Icon';
import { getAvailableStock, getChosenProductErrorType } from '../../state/chosenProduct';
import { getPricePromotionResponse } from '../../state/offers';
import { getProductForm } from '../../state/productForm';
import { productLabels } from '../../state/productLabels';
import { getDisplayedColor, getProductPageResponse, getSocialProofResponse } from '../../state/productPage';
import { NotifyMe } from '../buying/NotifyMe';
import { FreeShipping } from '../delivery/FreeShipping';
import { InstallmentDialog } from '../offers/InstallmentDialog';
import { ColorPicker } from './ColorPicker';
import { LoyaltyPoints } from './LoyaltyPoints';
import { SizeDialog } from './SizeDialog';
import { SizePicker } from './SizePicker';

/** Returns a warning if the product is sold out or nearly sold out, otherwise an empty text. */
function getStockWarning(stock: number, lowStockLimit?: number) {
  if (stock <= 0) return productLabels.outOfStock;
  if (lowStockLimit === undefined || stock > lowStockLimit) return '';
  return `${productLabels.orderNow} ${stock} ${productLabels.left}!`;
}

function StockSection() {
  const { threshold } = useSelector(getProductPageResponse).data;
  const { notify: isNotifyFormOpen } = useSelector(getProductForm);
  const stock = useSelector(getAvailableStock);
  if (isNotifyFormOpen && stock <= 0) return <NotifyMe />;
  const warning = getStockWarning(stock, threshold);
  return (
    warning !== '' && (
      <View testID="pdp_details_stock_msg">
        <Text testID="root_quantity_block" style={styles.warning}>
          {warning}
        </Text>
      </View>
    )
  );
}

export function ProductOptions({ onAdd }: { onAdd?: () => void }) {
  const { variants } = useSelector(getProductPageResponse).data;
  const socialProof = useSelector(getSocialProofResponse).data;
  const { data: price, fetched: isPriceLoaded } = useSelector(getPricePromotionResponse);
  const { loyaltyPoints = 0, emiData } = price;
  const displayedColor = useSelector(getDisplayedColor);
  const addError = useSelector(getChosenProductErrorType);
  return (
    <View testID="pdp_details_main_container" style={styles.block}>
      <View style={styles.facts}>
        <FreeShipping />
        {loyaltyPoints > 0 ? (
          <LoyaltyPoints points={loyaltyPoints} />
        ) : (
          !isPriceLoaded && <View style={styles.pointsPlaceholder} />
        )}
        {socialProof.display && (
          <View style={styles.line}>
            <Icon name="account" size={16} color={statusColors.good} />
            <Text style={styles.proof} numberOfLines={1}>
              {socialProof.message}
            </Text>
          </View>
        )}
        {/* The teaser shows the monthly instalment. Without it, there would only be a "Details" link. */}
        {emiData?.emiServiceEnable && emiData.eligible && <InstallmentDialog hasTeaser />}
      </View>
      {!!variants?.length && (
        <View testID="pdp_details_color_container" style={styles.group}>
          <ColorPicker />
        </View>
      )}
      {!!displayedColor?.variants?.length && (
        <View testID="pdp_details_size_container" style={styles.group}>
          <SizePicker />
          <SizeDialog onAdd={onAdd} />
        </View>
      )}
      {addError === 'CommerceCartModificationError' && (
        <Text testID="pdp_details_max_allowed_limit_error" style={styles.warning}>
          {productLabels.maxAllowedLimit}
        </Text>
      )}
      <View testID="pdp_details_notify_section">
        <StockSection />
      </View>
    </View>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  block: { paddingTop: 2, paddingHorizontal: 16, paddingBottom: 8 },
  facts: { gap: 12 },
  /**
   * Has the height of the loyalty points, so that the content below doesn't jump when the price is loaded. Nearly every
   * price earns points.
   */
  pointsPlaceholder: { height: 20 },
  group: { marginTop: 24 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  proof: {
    flexShrink: 1,
    fontFamily: typography.fontFamilySemibold,
    fontSize: 14,
    lineHeight: 20,
    color: statusColors.good,
  },
  warning: {
    marginTop: 12,
    fontFamily: typography.fontFamily,
    fontSize: 14,
    lineHeight: 22,
    color: palette.common.errorIcon,
  },
}));

/** Names under which the web shop uses this code. */
export { ProductOptions as Details };
