/** A listing's products, two in a row, with more to come as the shopper nears the end. */
import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { useEffect, useRef, useState } from 'react';
import { Text, View } from 'react-native';
import { useSelector, useStore } from 'react-redux';
import { getUnbxdFormattedInlineFacetList } from '@/features/search/state/facets';
import {
  hasMorePages,
  getUnbxdCategoryData,
  getUnbxdListingPageResponse,
  type UnbxdProduct,
  unbxdListingPage,
  unbxdListingPageLoadMore,
} from '@/features/search/state/listing';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import { getQueryParamsFromRouterStateSelector } from '@/services/navigation/routerState';
import type { RootState } from '@/shell/store/reducers';
import { imageTypeDecider } from '@/ui/images/renditions';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { Spinner } from '@/ui/views/Spinner';
import { FilterModal } from '../filters/FilterModal';
import { InlineFilters } from '../filters/InlineFilters';
import { toReportedItem, reportCategoryView } from './listingReports';
import { PLPListItem } from './PLPListItem';
import { PlpHeaderSection } from './PlpHeaderSection';
import { PlpItemsCount } from './PlpItemsCount';
import { useImpressions } from './useImpressions';

/** Pictures are asked for and framed in one shape for the whole list. */
function useImageFormat() {
  const { page } = useSelector(getQueryParamsFromRouterStateSelector);
  const { imageFormat } = useSelector(getUnbxdCategoryData).data;
  const { mediaConfig, unbxd } = useSelector(getReactConfigStateSelector);
  const { enabled, imageConfig } = mediaConfig?.plpMediaConfig ?? {};
  const isCategory = page === 'c';
  const { appendUrl, imageLoader } = imageTypeDecider(
    imageConfig?.imageType ?? 'square',
    isCategory ? (imageFormat ?? 'PORTRAIT') : 'SQUARE',
    enabled,
    unbxd?.imagePrefix,
    page,
  );
  return {
    imagePrefix: appendUrl,
    imageLoader,
    isRectImage: isCategory
      ? (imageFormat ?? 'SQUARE') !== 'SQUARE'
      : (mediaConfig?.railsMediaConfig?.enabled ?? false),
  };
}

/** Stands among the products where filters are offered. */
const INLINE_FILTERS = 'filters';
type ListItem = UnbxdProduct | typeof INLINE_FILTERS;

/** A strip of filters follows every few rows. It is as wide as both columns, so it never splits one. */
function useListItems(products: readonly UnbxdProduct[], total: number) {
  const { inlineFilters } = useSelector(getReactConfigStateSelector);
  const hasFilters = useSelector(getUnbxdFormattedInlineFacetList).length > 0;
  const { isInlineFilterEnable = false, filterInjectionAfterRails = 10 } = inlineFilters ?? {};
  const every = isInlineFilterEnable && hasFilters ? Math.ceil(filterInjectionAfterRails / 2) * 2 : total;
  return {
    entries: products.flatMap((product, place): ListItem[] =>
      (place + 1) % every === 0 && place + 1 < total ? [product, INLINE_FILTERS] : [product],
    ),
    placeOf: (index: number) => index - Math.floor(index / (every + 1)),
  };
}

export function PLPList() {
  const { dispatch, getState } = useStore<RootState>();
  const list = useRef<FlashListRef<ListItem>>(null);
  const idle = useRef<ReturnType<typeof setTimeout>>(undefined);
  const [isScrolling, setScrolling] = useState(false);
  const { data, fetchingMore, error } = useSelector(getUnbxdListingPageResponse);
  const hasMore = useSelector(hasMorePages);
  const { page } = useSelector(getQueryParamsFromRouterStateSelector);
  const { asPath, loadMorePage = 0, response } = data;
  const { products = [], numberOfProducts = 0 } = response ?? {};
  const addImpression = useImpressions(asPath);
  const pictures = useImageFormat();
  const { entries, placeOf } = useListItems(products, numberOfProducts);
  const [openFacet, setOpenFacet] = useState<string>();

  // Another listing is shown from its top, and so is one that begins anew.
  const isFirstPage = loadMorePage === 0;
  useEffect(() => {
    if (isFirstPage) list.current?.scrollToOffset({ offset: 0, animated: false });
  }, [asPath, isFirstPage]);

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
    <View testID="listing_main_container" style={styles.list}>
      <FlashList
        testID="plpList_main_container"
        ref={list}
        data={entries}
        numColumns={2}
        keyExtractor={(item, index) => `${item === INLINE_FILTERS ? item : item.uniqueId}_${index}`}
        getItemType={(item) => (item === INLINE_FILTERS ? item : 'product')}
        overrideItemLayout={(layout, item) => {
          if (item === INLINE_FILTERS) layout.span = 2;
        }}
        renderItem={({ item, index }) =>
          item === INLINE_FILTERS ? (
            <InlineFilters openFilter={(facetName = '') => setOpenFacet(facetName)} />
          ) : (
            <PLPListItem
              product={item}
              place={placeOf(index)}
              style={placeOf(index) % 2 ? styles.right : styles.left}
              {...pictures}
            />
          )
        }
        ListHeaderComponent={<PlpHeaderSection />}
        ListFooterComponent={
          <View style={styles.footer}>
            {fetchingMore && <Spinner />}
            {error && hasMore && !fetchingMore && (
              <>
                <Text style={styles.text}>We couldn't load more products.</Text>
                <Button label="Try again" outlined onPress={loadMore} />
              </>
            )}
          </View>
        }
        onEndReached={() => {
          // Told twice at once, the second time comes before this is drawn anew.
          const now = getState();
          const listing = getUnbxdListingPageResponse(now);
          if (!hasMorePages(now) || listing.fetchingMore || listing.error) return;
          loadMore();
          reportCategoryView(now);
        }}
        onEndReachedThreshold={1}
        onScroll={follow}
        showsVerticalScrollIndicator={false}
        maintainVisibleContentPosition={{ disabled: true }}
        viewabilityConfig={{ itemVisiblePercentThreshold: 50, minimumViewTime: 200 }}
        onViewableItemsChanged={({ changed }) => {
          for (const { isViewable, item, index } of changed) {
            if (isViewable && item !== INLINE_FILTERS) addImpression(toReportedItem(item, placeOf(index ?? 0), page));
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
      {openFacet !== undefined && (
        <FilterModal selectedFacet={openFacet} onClose={() => setOpenFacet(undefined)} />
      )}
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  list: { flex: 1, backgroundColor: palette.background.white },
  left: { paddingRight: 2, paddingBottom: 24 },
  right: { paddingLeft: 2, paddingBottom: 24 },
  footer: { minHeight: 200, alignItems: 'center', gap: 12, padding: 16 },
  text: texts.body,
}));
