import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import {
  getUnbxdRecommendations,
  type RecommendationsRequest,
} from '@/features/catalogue/state/recommendations';
import type { CmsSlot } from '@/features/content/state/cmsPage';
import { useRefreshAfterAbsence } from '@/services/backgroundRefresh/useRefreshAfterAbsence';
import { getDeviceId } from '@/services/reports/searchVisitor';
import { getUserInfo } from '@/services/session/user';

const hasRecommendations = ({ components }: CmsSlot) =>
  components?.some(({ type, layoutType }) => type === 'KVNAPIComponent' && layoutType === 'UnbxdRecs');

type RecommendationPage = Pick<RecommendationsRequest, 'pageType' | 'type' | 'catlevel1Name'>;

/** Asks for what the page's recommendation widgets show, anew at every return and for every other shopper. */
export function useRecommendations(
  slots: readonly CmsSlot[],
  { pageType, type, catlevel1Name }: RecommendationPage,
) {
  const dispatch = useDispatch();
  const { customerPK } = useSelector(getUserInfo);
  const isWanted = useIsFocused() && slots.some(hasRecommendations);
  const ask = useEffectEvent(() => {
    if (!isWanted) return;
    void getDeviceId().then((device) => {
      const unbxdUserId = `uid-${customerPK || device.slice(0, 20)}`;
      dispatch(getUnbxdRecommendations({ pageType, type, catlevel1Name, unbxdUserId }));
    });
  });
  useEffect(() => ask(), [isWanted, slots, customerPK, pageType, type, catlevel1Name]);
  useRefreshAfterAbsence(() => ask());
}
