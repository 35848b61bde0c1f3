import { type ComponentProps, useEffect, useState } from 'react';
import { isIOS } from '@/services/apiUtils';
import { bannerImpressionAndClickEvent, type PromotionEventData } from '@/services/reports/shopping';
import { AutoSizeImage } from '@/ui/images/AutoSizeImage';
import { getCachedGif } from '@/ui/images/gifCache';
import { hasCache } from '@/ui/images/knownSizes';
import { VisibilitySensor } from '@/ui/views/VisibilitySensor';
import { isReportingPageOpen } from './blocks';
import { useSeen } from './useSeen';

/** An iPhone plays animations from a copy of its own, so they have no address until that is there. */
function usePlayableUrl(uri: string) {
  const isCopied = isIOS() && uri.toLowerCase().endsWith('.gif');
  const [copy, setCopy] = useState({ of: '', address: '' });
  useEffect(() => {
    if (isCopied) getCachedGif(uri).then((address) => setCopy({ of: uri, address }));
  }, [isCopied, uri]);
  if (!isCopied) return uri;
  return copy.of === uri ? copy.address : '';
}

interface Props extends ComponentProps<typeof AutoSizeImage> {
  /** The promotion that the picture shows, reported once when it comes into view. */
  gaData?: PromotionEventData;
}

/** A picture of a content page. It loads when it comes near the window, and at once when it was seen before. */
export function CmsImage({ uri = '', gaData, ...picture }: Props) {
  const [wasKnown] = useState(() => hasCache(uri));
  const [isInView, setInView] = useState(false);
  const playable = usePlayableUrl(wasKnown || isInView ? uri : '');
  useSeen(isInView, () => {
    if (isInView && gaData && isReportingPageOpen()) bannerImpressionAndClickEvent(gaData, 'promoView');
  });

  return (
    <VisibilitySensor threshold={100} triggerOnce onChange={setInView}>
      <AutoSizeImage uri={playable} {...picture} />
    </VisibilitySensor>
  );
}
