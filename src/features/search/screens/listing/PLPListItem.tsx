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
  /** In the whole list, from 0. */
  place: number;
  /** Asks the image host for the size that the list shows. */
  imagePrefix: string;
  isRectImage: boolean;
  imageLoader?: ProductTileProps['imageLoader'];
  style: StyleProp<ViewStyle>;
}

export function PLPListItem({ product, place, imagePrefix, isRectImage, imageLoader, style }: Props) {
  const { getState } = useStore<RootState>();
  const { productCode = '', productUrl, name, imageUrl, badgeVisible, sibiling, sislogo } = product;
  return (
    <ProductTile
      testID={`product-${place + 1}`}
      id={productCode}
      url={productUrl}
      name={name}
      imageSrc={unbxdAppendImageUrl(imageUrl?.[0], imagePrefix)}
      isRectImage={isRectImage}
      imageLoader={imageLoader}
      style={style}
      badgesData={getFormattedBadgesData(badgeVisible).flatMap(({ visibility, code, position }) =>
        visibility ? { text: code, position } : [],
      )}
      sislogo={sislogo}
      thumbnailImages={getUnbxdSibilingData(sibiling, imagePrefix).flatMap(
        ({ thumbnailImg }) => thumbnailImg || [],
      )}
      price={product.price}
      wasPrice={product.wasPrice}
      employeePrice={product.employeePrice}
      membershipPrice={product.membershipPrice}
      bestPrice={product.bestPrice}
      employeeBestPrice={product.employeeBestPrice}
      membershipBestPrice={product.membershipBestPrice}
      onOpen={() => {
        const state = getState();
        const { page } = getQueryParamsFromRouterStateSelector(state);
        reportProductClick(product, place, page, getUserInfo(state).customerPK);
      }}
    />
  );
}
