import { watchUserAddressesList } from './effects/addresses';
import { watchDeliveryLocations, watchSaveLocation } from './effects/areas';
import { watchPersonalisationGetGeoSegment } from './effects/geoSegment';
import { watchPinDetails } from './effects/pinDetails';
import { watchUserSegmentSaga } from './effects/userSegments';

export const watchers = [
  watchUserSegmentSaga,
  watchUserAddressesList,
  watchPersonalisationGetGeoSegment,
  watchPinDetails,
  watchDeliveryLocations,
  watchSaveLocation,
];
