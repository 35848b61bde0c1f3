import { useState } from 'react';
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { isNesterraConcept } from '@/config/shops';
import { getConfiguration } from '@/services/configuration/configSelectors';
import { addPathPrefix } from '@/services/navigation/links';
import { navigate } from '@/services/navigation/navigation';
import { HOME_PATH } from '@/services/navigation/routes';
import { toRecordList } from '@/services/records';
import { createStyles } from '@/ui/theme';
import type { NavigationNode } from '../../state/menu';
import { CheckGiftCardBalanceDrawer } from './CheckGiftCardBalanceDrawer';
import { MenuGroup } from './MenuGroup';
import { MenuRow } from './MenuRow';

const GIFT_CARD_PATH = '/in/en/giftcard?';
const GIFT_CARD_LINK: NavigationNode = {
  nodeId: 'more-onlinegiftcard',
  nodeType: 'MORE',
  title: 'Gift Card Balance Check',
  navigationData: GIFT_CARD_PATH,
};

const getChildNodes = ({ childNodes }: NavigationNode) => toRecordList(childNodes);

/** Adds a link to the gift card balance check at the top of the first group, unless the backend has sent that link. */
function addGiftCardLink(node: NavigationNode): NavigationNode {
  if (node.nodeType !== 'MORE' || isNesterraConcept(BUILD_CONCEPT)) return node;
  const [firstGroup = { nodeId: 'more' }, ...otherGroups] = getChildNodes(node);
  const links = getChildNodes(firstGroup);
  if (links.some(({ nodeId }) => nodeId === GIFT_CARD_LINK.nodeId)) return node;
  const groupWithLink = { ...firstGroup, childNodes: [GIFT_CARD_LINK, ...links] };
  return { ...node, childNodes: [groupWithLink, ...otherGroups] };
}

const LINK_TEST_IDS = { row: 'nav_menu_parent_list_item_link', label: 'nav_menu_parent_list_item_link_text' };
const GROUP_LINK_TEST_IDS = { row: 'nav_menu_child_item_link', label: 'nav_menu_child_item_link_text' };

const NewBadge = () => (
  <Text testID="nav_menu_parent_list_item_new_badge" style={styles.badge}>
    New
  </Text>
);

/** Menu links from the backend, and a few that the app adds. */
export function NavMenu({ menuResponse }: { menuResponse: readonly NavigationNode[] }) {
  const { missingSizes } = useSelector(getConfiguration);
  const [openGroup, setOpenGroup] = useState<string>();
  const [showGiftCardDrawer, setShowGiftCardDrawer] = useState(false);

  const openLink = (path = '') => {
    if (path.includes(GIFT_CARD_PATH)) setShowGiftCardDrawer(true);
    else navigate(addPathPrefix(path, HOME_PATH));
  };

  const renderLinkOrGroup = (node: NavigationNode) => {
    const { nodeId, title = '', navigationData, newFlag } = node;
    const links = getChildNodes(node);
    if (links.length === 0) {
      return (
        <MenuRow label={title} onPress={() => openLink(navigationData)} testIDs={LINK_TEST_IDS}>
          {newFlag && <NewBadge />}
        </MenuRow>
      );
    }
    const isOpen = openGroup === nodeId;
    return (
      <MenuGroup title={title} expanded={isOpen} onToggle={() => setOpenGroup(isOpen ? undefined : nodeId)}>
        {links.map((link) => (
          <MenuRow
            key={link.nodeId}
            label={link.title ?? ''}
            variant="groupLink"
            onPress={() => openLink(link.navigationData)}
            testIDs={GROUP_LINK_TEST_IDS}
          />
        ))}
      </MenuGroup>
    );
  };

  return (
    <View testID="nav_menu_container">
      {toRecordList(menuResponse)
        .filter(({ nodeType }) => nodeType !== 'BRAND')
        .map(addGiftCardLink)
        .map((node) => (
          <View key={node.nodeId} testID="nav_menu_parent_container">
            {getChildNodes(node).map((child) => (
              <View key={child.nodeId} testID="nav_menu_inner_child_container">
                {renderLinkOrGroup(child)}
              </View>
            ))}
            {node.nodeType === 'MORE' && missingSizes?.enabled && (
              <MenuRow
                label="Missing size in store"
                onPress={() => openLink('/scan/barcode')}
                testIDs={LINK_TEST_IDS}
              >
                <NewBadge />
              </MenuRow>
            )}
          </View>
        ))}
      {showGiftCardDrawer && <CheckGiftCardBalanceDrawer onClose={() => setShowGiftCardDrawer(false)} />}
    </View>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  badge: {
    ...texts.small,
    paddingHorizontal: 8,
    borderRadius: 9,
    overflow: 'hidden',
    fontFamily: typography.fontFamilySemibold,
    color: palette.text.white,
    backgroundColor: palette.text.primary,
  },
}));
