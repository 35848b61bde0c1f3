/** A slot of a shop in the shop, on its own page or on the home page. */
import { View } from 'react-native';
import { sisImageMapper } from '@/app/commonUtils/images';
import type { BlockProps } from '@/features/content-blocks/screens/block';
import { CmsImage } from '@/features/content-blocks/screens/CmsImage';
import { ContentBlock } from '@/features/content-blocks/screens/ContentBlock';
import { createStyles } from '@/ui/theme';

const BLOCKS = [
  'KVNBannerGridComponent',
  'KVNCarouseListComponent',
  'KVNCMSMessageCollectionComponent',
  'KVNProductCarouselComponent',
  'KVNTabbedBannersComponent',
  'KVNTrendingCarouselComponent',
];

export function SisComponentsWithHandlerMobile(props: Omit<BlockProps, 'component'>) {
  const { bgColor, bgImage, components = [] } = props.slot;
  const picture = sisImageMapper(bgImage);
  return (
    <View style={{ backgroundColor: bgColor || undefined }}>
      {picture !== '' && <CmsImage uri={picture} style={styles.picture} />}
      {components
        .filter(({ type = '' }) => BLOCKS.includes(type))
        .map((component) => (
          <ContentBlock key={component.componentId} component={component} {...props} />
        ))}
    </View>
  );
}

const styles = createStyles(() => ({
  picture: { width: '100%' },
}));
