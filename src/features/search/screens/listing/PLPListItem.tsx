import type { StyleProp, ViewStyle } from 'react-native';
import { useStore } from 'react-redux';
import { ProductTile, type ProductTileProps } from '@/features/catalogue/screens/ProductTile';
import { getFormattedBadgesData, getUnbxdSibilingData } from '@/features/catalogue/state/searchRecords';
import type { UnbxdProduct } from '@/features/search/state/listing';
import { getQueryParamsFromRouterStateSelector } from '@/services/navigation/routerState';
import { getUserInfo } from '@/services/session/user';
import type { RootState } from '@/shell/store/reducers';
import { unbxdAppendImageUrl } from '@/ui/images/renditions';
import { reportProductClick } from './listingReports';

interface Props {
  product: UnbxdProduct;
  /** Index among the products of the listing, counted from 0. */
  productIndex: number;
  /** Part of the image URLs that sets the size of the images. */
  imagePrefix: string;
  isRectImage: boolean;
  imageLoader?: ProductTileProps['imageLoader'];
  style: StyleProp<ViewStyle>;
}

export function PLPListItem({ product, productIndex, imagePrefix, isRectImage, imageLoader, style }: Props) {
  const { getState } = useStore<RootState>();
  const { productCode = '', productUrl, name, imageUrl, sislogo } = product;
  const badges = getFormattedBadgesData(product.badgeVisible)
    .filter(({ visibility }) => visibility)
    .map(({ code, position }) => ({ text: code, position }));
  const otherColors = getUnbxdSibilingData(product.sibiling, imagePrefix);
  const reportClick = () => {
    const state = getState();
    const { page } = getQueryParamsFromRouterStateSelector(state);
    reportProductClick(product, productIndex, page, getUserInfo(state).customerPK);
  };
  return (
    <ProductTile
      testID={`product-${productIndex + 1}`}
      id={productCode}
      url={productUrl}
      name={name}
      imageSrc={unbxdAppendImageUrl(imageUrl?.[0], imagePrefix)}
      isRectImage={isRectImage}
      imageLoader={imageLoader}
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
