import type { ReactNode } from 'react';
import { View } from 'react-native';
import { MenuRow } from './MenuRow';

interface Props {
  title: string;
  expanded: boolean;
  onToggle: () => void;
  children: ReactNode;
}

const TEST_ID_PREFIX = 'menu_app_accordion';
const TEST_IDS = {
  row: `${TEST_ID_PREFIX}_touch`,
  label: `${TEST_ID_PREFIX}_tile`,
  plusMinus: `${TEST_ID_PREFIX}_plus_minus_icon`,
};

/** Group of menu links that the shopper can open and close. */
export const MenuGroup = ({ title, expanded, onToggle, children }: Props) => (
  <View testID="menu_app_accordion_container">
    <MenuRow label={title} isOpen={expanded} onPress={onToggle} testIDs={TEST_IDS} />
    {expanded && <View testID="menu_app_accordion_childrens_container">{children}</View>}
  </View>
);

/** Names under which the web shop uses this code. */
export { MenuGroup as AppAccordion };
