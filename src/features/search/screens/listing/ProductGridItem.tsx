import type { StyleProp, ViewStyle } from 'react-native';
import { useStore } from 'react-redux';
import { ProductTile, type ProductTileProps } from '@/features/catalogue/screens/ProductTile';
import { parseBadges, parseOtherColors } from '@/features/catalogue/state/searchRecords';
import type { UnbxdProduct } from '@/features/search/state/listing';
import { getListingQuery } from '@/services/navigation/routerState';
import { getUserInfo } from '@/services/session/user';
import type { RootState } from '@/shell/store/reducers';
import { addImageSizePath } from '@/ui/images/renditions';
import { reportProductClick } from './listingReports';

interface Props {
  product: UnbxdProduct;
  /** Index among the products of the listing, counted from 0. */
  productIndex: number;
  /** Part of the image URLs that sets the size of the images. */
  imagePrefix: string;
  isPortrait: boolean;
  placeholderName?: ProductTileProps['placeholderName'];
  style: StyleProp<ViewStyle>;
}

export function ProductGridItem({
  product,
  productIndex,
  imagePrefix,
  isPortrait,
  placeholderName,
  style,
}: Props) {
  const { getState } = useStore<RootState>();
  const { productCode = '', productUrl, name, imageUrl, sislogo } = product;
  const badges = parseBadges(product.badgeVisible)
    .filter(({ visibility }) => visibility)
    .map(({ code, position }) => ({ text: code, position }));
  const otherColors = parseOtherColors(product.sibiling, imagePrefix);
  const reportClick = () => {
    const state = getState();
    const { page } = getListingQuery(state);
    reportProductClick(product, productIndex, page, getUserInfo(state).customerPK);
  };
  return (
    <ProductTile
      testID={`product-${productIndex + 1}`}
      id={productCode}
      url={productUrl}
      name={name}
      imageSrc={addImageSizePath(imageUrl?.[0], imagePrefix)}
      isPortrait={isPortrait}
      placeholderName={placeholderName}
      style={style}
      badgesData={badges}
      sislogo={sislogo}
      thumbnailImages={otherColors.flatMap(({ thumbnailImg }) => thumbnailImg || [])}
      price={product.price}
      wasPrice={product.wasPrice}
      employeePrice={product.employeePrice}
      membershipPrice={product.membershipPrice}
      bestPrice={product.bestPrice}
      employeeBestPrice={product.employeeBestPrice}
      membershipBestPrice={product.membershipBestPrice}
      onOpen={reportClick}
    />
  );
}

/** Names under which the web shop uses this code. */
export { ProductGridItem as PLPListItem };
