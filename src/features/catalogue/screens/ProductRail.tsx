/** Products that the search service recommends. It learns which of them the shopper has seen, two at a time. */
import { type ComponentProps, useState } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import { triggerUnbxdEvent } from '@/services/reports/searchTracker';
import { getUserInfo } from '@/services/session/user';
import { imageTypeDecider, unbxdAppendImageUrl } from '@/ui/images/renditions';
import type { RecommendationItem } from '../state/recommendations';
import { ProductRow } from './ProductRow';

interface Props {
  products: readonly RecommendationItem[];
  /** Which kind of rail it is. */
  type: string;
  /** Its products have no hearts. */
  isCustomCarousel?: boolean;
  /** Called before the product at that place, from 0, opens. */
  onOpen?: (index: number) => void;
  renderBelow?: ComponentProps<typeof ProductRow>['renderBelow'];
}

export function ProductRail({ products, type, isCustomCarousel, onOpen, renderBelow }: Props) {
  const { customerPK } = useSelector(getUserInfo);
  const { mediaConfig } = useSelector(getReactConfigStateSelector);
  const { enabled, imageConfig } = mediaConfig?.railsMediaConfig ?? {};
  const { appendUrl, imageFormat, imageLoader } = imageTypeDecider(imageConfig?.imageType, 'square', enabled);

  const [impressions] = useState(() => ({ seen: new Set<string>(), waiting: [] as string[] }));
  function reportSeen(index: number) {
    const { unbxdId = '', pageType = '', widgetId = '' } = products[index] ?? {};
    const { seen, waiting } = impressions;
    if (!unbxdId || seen.has(unbxdId)) return;
    seen.add(unbxdId);
    waiting.push(unbxdId);
    if (waiting.length < 2) return;
    void triggerUnbxdEvent({
      action: 'experience_impression',
      customerPK,
      data: {
        pids_list: waiting.splice(0),
        experience_pagetype: pageType.toUpperCase(),
        experience_widget: widgetId.toUpperCase(),
      },
    });
  }

  return (
    <View testID={`product_carousel_container_${type}`}>
      <ProductRow
        testID={`product_carousel_flatlist_${type}`}
        itemTestID={() => `product_carousel_item_container_${type}`}
        products={products.map(
          ({ objectID, link, imageSrc, wasprice, employeeprice, ...product }, index) => ({
            ...product,
            id: objectID,
            testID: `product_carousel_item_${type}`,
            url: link,
            imageSrc: unbxdAppendImageUrl(imageSrc, appendUrl),
            isRectImage: imageFormat.toLowerCase() === 'portrait',
            imageLoader,
            isCustomCarousel,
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
