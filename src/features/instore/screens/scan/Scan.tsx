import { useIsInStore } from '@/services/navigation/useIsInStore';
import { InstoreScan } from './InstoreScan';
import { ProductLookupScan } from './ProductLookupScan';

export default function Scan() {
  return useIsInStore() ? <InstoreScan /> : <ProductLookupScan />;
}
