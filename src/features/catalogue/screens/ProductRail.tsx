/** Row of products that the search service recommends. Reports to the service which ones the shopper sees. */
import { type ComponentProps, useState } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getConfiguration } from '@/services/configuration/configSelectors';
import { triggerUnbxdEvent } from '@/services/reports/searchTracker';
import { getUserInfo } from '@/services/session/user';
import { addImageSizePath, chooseImageFormat } from '@/ui/images/renditions';
import type { RecommendationItem } from '../state/recommendations';
import { ProductCarousel } from './ProductCarousel';

interface Props {
  products: readonly RecommendationItem[];
  /** Kind of recommendations. Part of the test ids. */
  type: string;
  hidesHeart?: boolean;
  /** Called with the product's index before the product page opens. */
  onOpen?: (index: number) => void;
  renderBelow?: ComponentProps<typeof ProductCarousel>['renderBelow'];
}

const PRODUCTS_PER_REPORT = 2;

/**
 * Returns a function that must be called with the index of each product that becomes visible. It reports every product
 * once to the search service, two products in each request.
 */
function useReportSeenProduct(products: readonly RecommendationItem[]) {
  const { customerPK } = useSelector(getUserInfo);
  const [{ seenIds, unreportedIds }] = useState(() => ({
    seenIds: new Set<string>(),
    unreportedIds: [] as string[],
  }));
  return (index: number) => {
    const { unbxdId = '', pageType = '', widgetId = '' } = products[index] ?? {};
    if (!unbxdId || seenIds.has(unbxdId)) return;
    seenIds.add(unbxdId);
    unreportedIds.push(unbxdId);
    if (unreportedIds.length < PRODUCTS_PER_REPORT) return;
    const reportedIds = unreportedIds.splice(0);
    void triggerUnbxdEvent({
      action: 'experience_impression',
      customerPK,
      data: {
        pids_list: reportedIds,
        experience_pagetype: pageType.toUpperCase(),
        experience_widget: widgetId.toUpperCase(),
      },
    });
  };
}

export function ProductRail({ products, type, hidesHeart, onOpen, renderBelow }: Props) {
  const reportSeen = useReportSeenProduct(products);
  const { mediaConfig } = useSelector(getConfiguration);
  const { enabled, imageConfig } = mediaConfig?.railsMediaConfig ?? {};
  const { appendUrl, imageFormat, placeholderName } = chooseImageFormat(
    imageConfig?.imageType,
    'square',
    enabled,
  );

  return (
    <View testID={`product_carousel_container_${type}`}>
      <ProductCarousel
        testID={`product_carousel_flatlist_${type}`}
        itemTestID={() => `product_carousel_item_container_${type}`}
        products={products.map(
          ({ objectID, link, imageSrc, wasprice, employeeprice, ...product }, index) => ({
            ...product,
            id: objectID,
            testID: `product_carousel_item_${type}`,
            url: link,
            imageSrc: addImageSizePath(imageSrc, appendUrl),
            isPortrait: imageFormat.toLowerCase() === 'portrait',
            placeholderName,
            hidesHeart,
            wasPrice: wasprice,
            employeePrice: employeeprice,
            onOpen: () => onOpen?.(index),
          }),
        )}
        onSeen={reportSeen}
        renderBelow={renderBelow}
      />
    </View>
  );
}
