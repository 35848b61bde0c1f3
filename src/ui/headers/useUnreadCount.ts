import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { BUILD_CONCEPT } from '@/config/build';
import { getMoengageKey } from '@/config/serviceKeys';
import { addCampaignId, readCampaignIds } from '@/features/analytics/state/campaignIdStore';
import { moengage } from '@/platform/moengage';

/** Notes the messages that were opened outside the app, and counts the others. */
async function countUnread() {
  moengage.initialiseInbox(getMoengageKey(BUILD_CONCEPT));
  const { messages = [] } = await moengage.fetchAllMessages();
  if (messages.length === 0) return 0;
  const clicked = messages.filter(({ isClicked }) => isClicked);
  // One after the other: each rewrites the whole list.
  for (const { campaignId = '' } of clicked) await addCampaignId(campaignId);
  const opened = await readCampaignIds();
  return Math.max(0, messages.length - clicked.length - opened.length);
}

/** The unread messages of the marketing inbox, counted whenever the screen comes into view. */
export function useUnreadCount() {
  const isFocused = useIsFocused();
  const [count, setCount] = useState(0);
  useEffect(() => {
    if (isFocused) countUnread().then(setCount, () => setCount(0));
  }, [isFocused]);
  return count;
}
