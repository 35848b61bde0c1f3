import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import type { FacetRecord } from '@/features/search/state/facets';
import { getListingPageResponse, isListingOutdated } from '@/features/search/state/listing';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { DialogHeader } from './DialogHeader';
import type { FacetPageIds } from './facetPageIds';

export interface FacetPageProps {
  facet: FacetRecord;
  /** Returns to the list of facets. */
  onBack: () => void;
  /** Closes the filter dialog. */
  onClose: () => void;
}

interface Props extends Omit<FacetPageProps, 'facet'> {
  ids: FacetPageIds;
  title: string;
  clearLabel: string;
  onClear: () => void;
  children: ReactNode;
}

const HEADER_TEST_IDS = {
  leave: 'filter_cross_icon_click',
  leaveIcon: 'filter_cross_icon_image',
  title: 'filter_title_text',
};

/** Page of the filter dialog for one facet, such as colour or price. `children` shows the values of this facet. */
export function FacetPage({ ids, title, clearLabel, onClear, onBack, onClose, children }: Props) {
  const { response } = useSelector(getListingPageResponse).data;
  // After a choice, the number of products is unknown until the next response arrives.
  const productCount = useSelector(isListingOutdated) ? '…' : (response?.numberOfProducts ?? 0);
  return (
    <>
      <DialogHeader
        ids={{ ...HEADER_TEST_IDS, row: ids.header, clear: ids.clear, clearText: ids.clearText }}
        title={title}
        icon="back"
        onLeave={onBack}
        clearLabel={clearLabel}
        onClear={onClear}
      />
      <View testID={ids.content} style={styles.content}>
        {children}
      </View>
      <View testID={ids.footer} style={styles.footer}>
        <Button
          testID={ids.seeAll}
          labelTestID={ids.seeAllText}
          label={`See All ${productCount} Products`}
          onPress={onClose}
        />
      </View>
    </>
  );
}

const styles = createStyles(({ palette }) => ({
  content: { flex: 1 },
  footer: { padding: 16, borderTopWidth: 1, borderTopColor: palette.common.dividerline },
}));
