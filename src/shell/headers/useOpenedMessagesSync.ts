import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { BUILD_CONCEPT } from '@/config/build';
import { getMoengageKey } from '@/config/serviceKeys';
import { addCampaignId } from '@/features/notifications/state/campaignIdStore';
import { logForDeveloper } from '@/platform/log';
import { moengage } from '@/platform/moengage';

async function markOpenedMessagesAsRead() {
  moengage.initialiseInbox(getMoengageKey(BUILD_CONCEPT));
  const { messages = [] } = await moengage.fetchAllMessages();
  for (const { isClicked, campaignId = '' } of messages) {
    if (isClicked) await addCampaignId(campaignId);
  }
}

/**
 * Marks messages in the app's inbox as read if the shopper has opened them outside the app. Does so whenever the screen
 * comes into view.
 */
export function useOpenedMessagesSync() {
  const isFocused = useIsFocused();
  useEffect(() => {
    // If the inbox can't be loaded now, the next screen tries again.
    if (isFocused) markOpenedMessagesAsRead().catch(logForDeveloper);
  }, [isFocused]);
}
