/** Inbox with the messages of marketing campaigns. */
import { useIsFocused, useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { FlatList, Pressable, Text, View } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { getMoengageKey } from '@/config/serviceKeys';
import { type InboxMessage, moengage } from '@/platform/moengage';
import { goHome } from '@/services/navigation/leaveScreen';
import { navigate } from '@/services/navigation/navigation';
import type { ScreenNavigation } from '@/services/navigation/routes';
import { toRecordList } from '@/services/records';
import { AutoSizeImage } from '@/ui/images/AutoSizeImage';
import { createStyles, theme } from '@/ui/theme';
import { brandTint, cornerRadius } from '@/ui/theme/brand';
import { Button } from '@/ui/views/Button';
import { Icon } from '@/ui/views/Icon';
import { addOpenedCampaignId, readOpenedCampaignIds } from '../state/campaignIdStore';

function formatDate(time = '') {
  const date = new Date(time);
  if (Number.isNaN(date.getTime())) return '';
  return date.toLocaleDateString('en-US', { day: 'numeric', month: 'short', year: 'numeric' });
}

const toInboxItem = ({ campaignId, isClicked, text, receivedTime, media, action }: InboxMessage) => ({
  id: campaignId ?? 'no-id',
  read: isClicked ?? false,
  heading: text?.title ?? 'No title',
  description: text?.message ?? 'No message',
  date: formatDate(receivedTime),
  imageURL: media?.url,
  deepLinkUrl: action?.find(({ actionType }) => actionType === 'navigation')?.value ?? '',
});
type InboxItem = ReturnType<typeof toInboxItem>;

async function fetchMessages() {
  moengage.initialiseInbox(getMoengageKey(BUILD_CONCEPT));
  const { messages } = await moengage.fetchAllMessages();
  return toRecordList(messages).map(toInboxItem);
}

function EmptyInbox() {
  const navigation = useNavigation<ScreenNavigation>();
  return (
    <View testID="notification_centre_empty_container" style={styles.empty}>
      <View style={styles.bell}>
        <Icon
          name="bell"
          size={56}
          color={theme.palette.text.primary}
          testID="notification_centre_empty_bell_icon"
        />
      </View>
      <Text
        testID="notification_centre_empty_notification_heading"
        style={styles.emptyHeading}
        accessibilityRole="header"
      >
        Notifications
      </Text>
      <Text testID="notification_centre_empty_notification_description" style={styles.emptyText}>
        Hmm, No notifications as yet. Simply tap on the bell at the top of your screen to view all your recent
        offers and updates.
      </Text>
      <Button
        testID="notification_centre_navigate_to_uberhome"
        labelTestID="notification_centre_empty_notification_button_text"
        label="Start shopping"
        onPress={() => goHome(navigation)}
      />
    </View>
  );
}

interface NotificationCardProps {
  item: InboxItem;
  isRead: boolean;
  onPress: () => void;
}

const NotificationCard = ({
  item: { heading, description, date, imageURL },
  isRead,
  onPress,
}: NotificationCardProps) => (
  <Pressable
    testID="notification_centre_on_click_notification_item"
    accessibilityRole="button"
    onPress={onPress}
    style={({ pressed }) => [styles.card, isRead ? styles.read : styles.unread, pressed && styles.pressed]}
  >
    <View testID="notification_centre_header_container" style={styles.cardHeader}>
      {!isRead && (
        <View
          testID="notification_centre_read_unread_indicator"
          style={styles.dot}
          accessibilityRole="image"
          accessibilityLabel="Unread"
        />
      )}
      <Text testID="notification_centre_date" style={styles.date}>
        {date}
      </Text>
    </View>
    {imageURL ? (
      <AutoSizeImage testID="notification_centre_image" uri={imageURL} alt="" style={styles.image} />
    ) : null}
    <View testID="notification_centre_text_container" style={styles.texts}>
      <Text testID="notification_centre_heading" style={styles.heading}>
        {heading}
      </Text>
      <Text testID="notification_centre_description" style={styles.description}>
        {description}
      </Text>
    </View>
  </Pressable>
);

export default function NotificationCentre() {
  const isFocused = useIsFocused();
  const [items, setItems] = useState<readonly InboxItem[]>([]);
  const [openedIds, setOpenedIds] = useState<readonly string[]>([]);

  useEffect(() => {
    if (!isFocused) return undefined;
    // A response that arrives after the shopper has left the page is ignored.
    let isCurrentVisit = true;
    const showMessages = (messages: readonly InboxItem[]) => isCurrentVisit && setItems(messages);
    fetchMessages().then(showMessages, () => showMessages([]));
    void readOpenedCampaignIds().then(setOpenedIds);
    return () => {
      isCurrentVisit = false;
    };
  }, [isFocused]);

  const handleNotificationPress = (item: InboxItem) => {
    void addOpenedCampaignId(item.id).then((ids) => ids && setOpenedIds(ids));
    if (item.deepLinkUrl) navigate(item.deepLinkUrl);
    moengage.trackMessageClicked(item);
  };

  return (
    <View testID="notification_centre_main_container" style={styles.screen}>
      {items.length === 0 ? (
        <EmptyInbox />
      ) : (
        <FlatList
          data={items}
          // The key contains the index, because messages without an ID all have the same one.
          keyExtractor={({ id }, index) => `${id} ${index}`}
          renderItem={({ item }) => (
            <NotificationCard
              item={item}
              isRead={item.read || openedIds.includes(item.id)}
              onPress={() => handleNotificationPress(item)}
            />
          )}
          showsVerticalScrollIndicator={false}
          contentContainerStyle={styles.list}
        />
      )}
    </View>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  screen: { flex: 1, backgroundColor: palette.background.white },
  list: { padding: 16, gap: 16 },
  card: {
    gap: 10,
    paddingVertical: 14,
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: palette.divider,
    borderRadius: cornerRadius,
  },
  read: { backgroundColor: palette.background.white, opacity: 0.8 },
  unread: { backgroundColor: palette.common.gray95 },
  pressed: { opacity: 0.6 },
  cardHeader: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 16 },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: palette.primary.main },
  date: { fontFamily: typography.fontFamily, fontSize: 13, lineHeight: 18, color: palette.text.eclipse },
  image: { width: '100%' },
  texts: { gap: 4, paddingHorizontal: 16 },
  heading: texts.title,
  description: {
    fontFamily: typography.fontFamily,
    fontSize: 14,
    lineHeight: 20,
    color: palette.text.eclipse,
  },
  empty: { flex: 1, justifyContent: 'center', gap: 16, padding: 24 },
  bell: {
    width: 120,
    height: 120,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 60,
    backgroundColor: brandTint,
  },
  emptyHeading: { ...typography.h4, textAlign: 'center', color: palette.text.primary },
  emptyText: {
    marginBottom: 8,
    fontFamily: typography.fontFamily,
    fontSize: 15,
    lineHeight: 22,
    textAlign: 'center',
    color: palette.text.eclipse,
  },
}));
