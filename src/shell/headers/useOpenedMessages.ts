import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { BUILD_CONCEPT } from '@/config/build';
import { getMoengageKey } from '@/config/serviceKeys';
import { addCampaignId } from '@/features/notifications/state/campaignIdStore';
import { logForDeveloper } from '@/platform/log';
import { moengage } from '@/platform/moengage';

async function noteOpenedMessages() {
  moengage.initialiseInbox(getMoengageKey(BUILD_CONCEPT));
  const { messages = [] } = await moengage.fetchAllMessages();
  for (const { isClicked, campaignId = '' } of messages) if (isClicked) await addCampaignId(campaignId);
}

/** Whenever the screen comes into view: what was opened outside the app counts as read in its inbox. */
export function useOpenedMessages() {
  const isFocused = useIsFocused();
  useEffect(() => {
    // An inbox that can't be had now is asked again from the next screen.
    if (isFocused) noteOpenedMessages().catch(logForDeveloper);
  }, [isFocused]);
}
