import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import type { FacetRecord } from '@/features/search/state/facets';
import { getIsOutdated, getUnbxdListingPageResponse } from '@/features/search/state/listing';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { DialogHeader } from './DialogHeader';

export interface FacetPageProps {
  facet: FacetRecord;
  /** To the list of facets. */
  onBack: () => void;
  /** To the listing. */
  onClose: () => void;
}

interface Props extends Omit<FacetPageProps, 'facet'> {
  title: string;
  clearLabel: string;
  onClear: () => void;
  children: ReactNode;
}

/** What one facet offers. */
export function FacetPage({ title, clearLabel, onClear, onBack, onClose, children }: Props) {
  const { response } = useSelector(getUnbxdListingPageResponse).data;
  const count = useSelector(getIsOutdated) ? '…' : (response?.numberOfProducts ?? 0);
  return (
    <>
      <DialogHeader title={title} icon="back" onLeave={onBack} clearLabel={clearLabel} onClear={onClear} />
      <View style={styles.content}>{children}</View>
      <View style={styles.footer}>
        <Button label={`See All ${count} Products`} onPress={onClose} />
      </View>
    </>
  );
}

const styles = createStyles(({ palette }) => ({
  content: { flex: 1 },
  footer: { padding: 16, borderTopWidth: 1, borderTopColor: palette.common.dividerline },
}));
