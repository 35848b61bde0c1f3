/** How large the product is. The services send a list whose items hold a name in a span and then the value. */
import { lazy, Suspense } from 'react';
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { DelayedSpinner } from '@/ui/views/Spinner';
import { productPageResponse } from '../../state/productPage';

const RichText = lazy(() => import('@/ui/views/RichText'));

const ITEM = /<li><span>(.*?)<\/span>(.*?)<\/li>/g;

/** Nothing where an item has another form: such a text is shown as it comes. */
function dimensionRows(html: string) {
  const rows = [...html.matchAll(ITEM)].map(
    ([, name = '', value = '']) => [name.trim(), value.trim()] as const,
  );
  return rows.length === html.split('<li').length - 1 ? rows : [];
}

const Cell = ({ html, style }: { html: string; style: (typeof styles)['name' | 'value'] }) => (
  <View style={styles.cell}>
    {/[<&]/.test(html) ? <RichText html={html} style={style} /> : <Text style={style}>{html}</Text>}
  </View>
);

export function NqDimensions() {
  const { extraProductDetails } = useSelector(productPageResponse).data;
  const html = extraProductDetails?.dimensions ?? '';
  const rows = dimensionRows(html);
  return (
    <View testID="pdp_details_nq_dimensions_main_container" style={styles.page}>
      <Suspense fallback={<DelayedSpinner />}>
        {rows.length > 0 ? (
          rows.map(([name, value], at) => (
            <View key={`${name}${at}`} style={styles.row}>
              <Cell html={name} style={styles.name} />
              <Cell html={value} style={styles.value} />
            </View>
          ))
        ) : (
          <RichText html={html} />
        )}
      </Suspense>
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  page: { paddingHorizontal: 16 },
  row: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    gap: 16,
    paddingVertical: 15,
    borderBottomWidth: 1,
    borderBottomColor: palette.divider,
  },
  cell: { flexShrink: 1 },
  name: texts.quiet,
  value: { ...texts.body, textAlign: 'right' },
}));
