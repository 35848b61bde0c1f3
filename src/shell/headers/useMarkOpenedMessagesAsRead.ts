import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { BUILD_CONCEPT } from '@/config/build';
import { getMoengageKey } from '@/config/serviceKeys';
import { addOpenedCampaignId } from '@/features/notifications/state/campaignIdStore';
import { logForDeveloper } from '@/platform/log';
import { moengage } from '@/platform/moengage';

async function markOpenedMessagesAsRead() {
  moengage.initialiseInbox(getMoengageKey(BUILD_CONCEPT));
  const { messages = [] } = await moengage.fetchAllMessages();
  for (const { isClicked, campaignId = '' } of messages) {
    if (isClicked) await addOpenedCampaignId(campaignId);
  }
}

/**
 * Whenever the screen comes into view, marks those messages in the app's inbox as read that the shopper has opened as
 * push messages.
 */
export function useMarkOpenedMessagesAsRead() {
  const isFocused = useIsFocused();
  useEffect(() => {
    // If the inbox can't be loaded now, the next screen tries again.
    if (isFocused) markOpenedMessagesAsRead().catch(logForDeveloper);
  }, [isFocused]);
}
