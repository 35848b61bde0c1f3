/** How large the product is. The services send a list whose items hold a name in a span and then the value. */
import { lazy, Suspense } from 'react';
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { PatientSpinner } from '@/ui/views/Spinner';
import { productPageResponse } from '../../state/productPage';

const RichText = lazy(() => import('@/ui/views/RichText'));

const ITEM = /<li><span>(.*?)<\/span>(.*?)<\/li>/g;

/** Nothing where an item has another form: such a text is shown as it comes. */
function dimensionRows(html: string) {
  const rows = [...html.matchAll(ITEM)].map(
    ([, name = '', value = '']) => [name.trim(), value.trim()] as const,
  );
  const isPlain = rows.every(([name, value]) => !/[<&]/.test(name + value));
  return isPlain && rows.length === html.split('<li').length - 1 ? rows : [];
}

export function NqDimensions() {
  const { extraProductDetails } = useSelector(productPageResponse).data;
  const html = extraProductDetails?.dimensions ?? '';
  const rows = dimensionRows(html);
  return (
    <View testID="pdp_details_nq_dimensions_main_container" style={styles.page}>
      {rows.length > 0 ? (
        rows.map(([name, value], at) => (
          <View key={`${name}${at}`} style={styles.row}>
            <Text style={styles.name}>{name}</Text>
            <Text style={styles.value}>{value}</Text>
          </View>
        ))
      ) : (
        <Suspense fallback={<PatientSpinner />}>
          <RichText html={html} />
        </Suspense>
      )}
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
  name: { flexShrink: 1, ...texts.quiet },
  value: {
    flexShrink: 1,
    ...texts.body,
    textAlign: 'right',
  },
}));
