import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import {
  type RecommendationsRequest,
  requestRecommendations,
} from '@/features/catalogue/state/recommendations';
import type { CmsSlot } from '@/features/content/state/cmsPage';
import { useRefreshAfterAbsence } from '@/services/backgroundRefresh/useRefreshAfterAbsence';
import { getDeviceId } from '@/services/reports/searchVisitor';
import { getUserInfo } from '@/services/session/user';

const hasRecommendationBlock = ({ components }: CmsSlot) =>
  components?.some(({ type, layoutType }) => type === 'KVNAPIComponent' && layoutType === 'UnbxdRecs');

type RecommendationPage = Pick<RecommendationsRequest, 'pageType' | 'type' | 'catlevel1Name'>;

/** Loads the recommended products for a page. Loads them again at each visit, and after a sign-in or sign-out. */
export function useLoadRecommendations(
  slots: readonly CmsSlot[],
  { pageType, type, catlevel1Name }: RecommendationPage,
) {
  const dispatch = useDispatch();
  const { customerPK } = useSelector(getUserInfo);
  const needsRecommendations = useIsFocused() && slots.some(hasRecommendationBlock);
  const loadRecommendations = useEffectEvent(() => {
    if (!needsRecommendations) return;
    void getDeviceId().then((deviceId) => {
      // This must be the same ID as in the events that are reported to the search service.
      const unbxdUserId = `uid-${customerPK || deviceId.slice(0, 20)}`;
      dispatch(requestRecommendations({ pageType, type, catlevel1Name, unbxdUserId }));
    });
  });
  useEffect(
    () => loadRecommendations(),
    [needsRecommendations, slots, customerPK, pageType, type, catlevel1Name],
  );
  useRefreshAfterAbsence(() => loadRecommendations());
}
