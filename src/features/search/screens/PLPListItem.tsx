import type { StyleProp, ViewStyle } from 'react-native';
import { useStore } from 'react-redux';
import { unbxdAppendImageUrl } from '@/app/commonUtils/images';
import { getFormattedBadgesData, getUnbxdSibilingData } from '@/app/commonUtils/searchResults';
import { getQueryParamsFromRouterStateSelector } from '@/app/navigation/routerState';
import type { RootState } from '@/app/store/reducers';
import { getUserInfo } from '@/features/auth/state/user';
import type { UnbxdProduct } from '../state/listing';
import { reportProductClick } from './listingReports';
import { ProductTile } from './ProductTile';

interface Props {
  product: UnbxdProduct;
  /** In the whole list, from 0. */
  place: number;
  /** Asks the image host for the size that the list shows. */
  imagePrefix: string;
  isRectImage: boolean;
  style: StyleProp<ViewStyle>;
}

const THUMBNAIL = '/cdn-cgi/image/h=90,w=90,q=85,fit=cover/';

export function PLPListItem({ product, place, imagePrefix, isRectImage, style }: Props) {
  const { getState } = useStore<RootState>();
  const { productCode = '', productUrl, name, imageUrl, badgeVisible, sibiling, sislogo } = product;
  return (
    <ProductTile
      id={productCode}
      url={productUrl}
      name={name}
      imageSrc={unbxdAppendImageUrl(imageUrl?.[0], imagePrefix)}
      isRectImage={isRectImage}
      style={style}
      badgesData={getFormattedBadgesData(badgeVisible).flatMap(({ visibility, code, position }) =>
        visibility ? { text: code, position } : [],
      )}
      sislogo={sislogo}
      thumbnailImages={getUnbxdSibilingData(sibiling, THUMBNAIL).flatMap(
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
