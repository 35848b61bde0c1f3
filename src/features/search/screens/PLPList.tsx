/** A listing's products, two in a row, with more to come as the shopper nears the end. */
import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { useEffect, useRef, useState } from 'react';
import { ActivityIndicator, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { imageTypeDecider } from '@/app/commonUtils/images';
import { getReactConfigStateSelector } from '@/app/configuration/configSelectors';
import { getQueryParamsFromRouterStateSelector } from '@/app/navigation/routerState';
import { createStyles, theme } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import {
  getHasMore,
  getUnbxdCategoryData,
  getUnbxdListingPageResponse,
  type UnbxdProduct,
  unbxdListingPage,
  unbxdListingPageLoadMore,
} from '../state/listing';
import { itemOf } from './listingReports';
import { PLPListItem } from './PLPListItem';
import { PlpHeaderSection } from './PlpHeaderSection';
import { PlpItemsCount } from './PlpItemsCount';
import { useImpressions } from './useImpressions';

/** Pictures are asked for and framed in one shape for the whole list. */
function usePictures() {
  const { page } = useSelector(getQueryParamsFromRouterStateSelector);
  const { imageFormat } = useSelector(getUnbxdCategoryData).data;
  const { mediaConfig, unbxd } = useSelector(getReactConfigStateSelector);
  const { enabled, imageConfig } = mediaConfig?.plpMediaConfig ?? {};
  const isCategory = page === 'c';
  const { appendUrl } = imageTypeDecider(
    imageConfig?.imageType ?? 'square',
    isCategory ? (imageFormat ?? 'PORTRAIT') : 'SQUARE',
    enabled,
    unbxd?.imagePrefix,
    page,
  );
  return {
    imagePrefix: appendUrl,
    isRectImage: isCategory
      ? (imageFormat ?? 'SQUARE') !== 'SQUARE'
      : (mediaConfig?.railsMediaConfig?.enabled ?? false),
  };
}

export function PLPList() {
  const dispatch = useDispatch();
  const list = useRef<FlashListRef<UnbxdProduct>>(null);
  const idle = useRef<ReturnType<typeof setTimeout>>(undefined);
  const [isScrolling, setScrolling] = useState(false);
  const { data, fetchingMore, error } = useSelector(getUnbxdListingPageResponse);
  const hasMore = useSelector(getHasMore);
  const { page } = useSelector(getQueryParamsFromRouterStateSelector);
  const { asPath, loadMorePage = 0, response } = data;
  const { products = [], numberOfProducts = 0 } = response ?? {};
  const addImpression = useImpressions(asPath);
  const pictures = usePictures();

  // Another listing is shown from its top.
  useEffect(() => {
    list.current?.scrollToOffset({ offset: 0, animated: false });
  }, [asPath]);

  const loadMore = () => {
    dispatch(unbxdListingPageLoadMore());
    dispatch(unbxdListingPage({ p: loadMorePage + 1 }));
  };
  const follow = () => {
    setScrolling(true);
    clearTimeout(idle.current);
    idle.current = setTimeout(() => setScrolling(false), 300);
  };

  return (
    <View style={styles.list}>
      <FlashList
        testID="plpList_main_container"
        ref={list}
        data={products}
        numColumns={2}
        keyExtractor={({ uniqueId }, index) => `${uniqueId}_${index}`}
        renderItem={({ item, index }) => (
          <PLPListItem
            product={item}
            place={index}
            style={index % 2 ? styles.right : styles.left}
            {...pictures}
          />
        )}
        ListHeaderComponent={<PlpHeaderSection />}
        ListFooterComponent={
          <View style={styles.footer}>
            {fetchingMore && <ActivityIndicator size="large" color={theme.palette.primary.main} />}
            {error && hasMore && !fetchingMore && (
              <>
                <Text style={styles.text}>More products could not be loaded.</Text>
                <Button label="Try again" outlined onPress={loadMore} />
              </>
            )}
          </View>
        }
        onEndReached={() => {
          if (hasMore && !fetchingMore && !error) loadMore();
        }}
        onEndReachedThreshold={1}
        onScroll={follow}
        showsVerticalScrollIndicator={false}
        maintainVisibleContentPosition={{ disabled: true }}
        viewabilityConfig={{ itemVisiblePercentThreshold: 50, minimumViewTime: 200 }}
        onViewableItemsChanged={({ changed }) => {
          for (const { isViewable, item, index } of changed) {
            if (isViewable) addImpression(itemOf(item, index ?? 0, page));
          }
        }}
      />
      {isScrolling && (
        <PlpItemsCount
          totalLoaded={products.length}
          totalItems={numberOfProducts}
          scrollToTop={() => list.current?.scrollToOffset({ offset: 0, animated: true })}
        />
      )}
    </View>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  list: { flex: 1, backgroundColor: palette.background.white },
  left: { paddingRight: 2, paddingBottom: 24 },
  right: { paddingLeft: 2, paddingBottom: 24 },
  footer: { minHeight: 200, alignItems: 'center', gap: 12, padding: 16 },
  text: { fontFamily: typography.fontFamily, fontSize: 14, color: palette.text.primary },
}));
