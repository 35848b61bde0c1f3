/** Reports searches and purchases to the search service. */
import { settings } from 'build:settings';
import { Platform } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { getUnbxdSiteKey } from '@/config/serviceKeys';
import { buildUrl, fetchUrl } from '@/services/http';
import { reportSafely } from '@/services/reports/reportEvent';
import { getOrStartUnbxdVisit, getUnbxdUserId } from '@/services/reports/searchVisitor';

interface TrackerEvent {
  customerPK?: string;
  action?: string;
  data?: object;
}

/** Reports an event by requesting an invisible image whose URL contains the data. */
export const triggerUnbxdEvent = ({ customerPK = '', action = '', data = {} }: TrackerEvent) =>
  reportSafely('Unbxd event failed:', async () => {
    const eventId = `${Date.now()}|${Math.random()}`;
    const shopperId = await getUnbxdUserId(customerPK);
    const { visitId, visitType } = await getOrStartUnbxdVisit();
    // The search service requires the first four fields, even if they are empty.
    const visit = { ver: '', url: '', referrer: '', _uf: '', visitId, visit_type: visitType };
    await fetchUrl(
      buildUrl(`https://${settings.trackerHost}/v2/1p.jpg`, '', {
        uid: shopperId,
        data: JSON.stringify({ ...data, ...visit }),
        t: eventId,
        action,
        misc: JSON.stringify({ OS: Platform.OS === 'android' ? 'ANDROID' : 'iOS' }),
        UnbxdKey: getUnbxdSiteKey(BUILD_CONCEPT),
      }),
    );
  });
