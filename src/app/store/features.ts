/** The features that the store joins. Each says in its `feature.ts` what it brings. */

import * as auth from '@/features/auth/feature';
import * as location from '@/features/location/feature';
import * as loyalty from '@/features/loyalty/feature';

export const features = [auth, location, loyalty];
export const featureSlices = { ...auth.slices, ...location.slices, ...loyalty.slices };
