import { watchUserAddressesList } from './effects/addresses';
import { watchDeliveryAreas, watchSaveLocation } from './effects/areas';
import { watchLocationChange } from './effects/changeLocation';
import { watchPinDetails } from './effects/pinDetails';
import { watchUserSegments } from './effects/userSegments';

export const watchers = [
  watchUserSegments,
  watchUserAddressesList,
  watchLocationChange,
  watchPinDetails,
  watchDeliveryAreas,
  watchSaveLocation,
];
