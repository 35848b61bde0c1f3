/** Tells the search service what shoppers look for and buy, one pixel request for each event. */
import { settings } from 'build:settings';
import { Platform } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { getUnbxdSiteKey } from '@/config/serviceKeys';
import { buildUrl, fetchFromHost } from '@/services/http';
import { quietly } from '@/services/reports/report';
import { getDeviceId, getUnbxdVisitorData } from '@/services/reports/searchVisitor';

interface TrackerEvent {
  customerPK?: string;
  action?: string;
  data?: object;
}

export const triggerUnbxdEvent = ({ customerPK = '', action = '', data = {} }: TrackerEvent) =>
  quietly('Unbxd event failed:', async () => {
    const t = `${Date.now()}|${Math.random()}`;
    const shopper = customerPK || (await getDeviceId()).slice(0, 20);
    const { visitId, visitType } = await getUnbxdVisitorData();
    const visit = { ver: '', url: '', referrer: '', _uf: '', visitId, visit_type: visitType };
    await fetchFromHost(
      buildUrl(`https://${settings.trackerHost}/v2/1p.jpg`, '', {
        uid: `uid-${shopper}`,
        data: JSON.stringify({ ...data, ...visit }),
        t,
        action,
        misc: JSON.stringify({ OS: Platform.OS === 'android' ? 'ANDROID' : 'iOS' }),
        UnbxdKey: getUnbxdSiteKey(BUILD_CONCEPT),
      }),
    );
  });
