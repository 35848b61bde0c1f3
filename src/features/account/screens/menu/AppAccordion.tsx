import type { ReactNode } from 'react';
import { View } from 'react-native';
import { MenuRow } from './MenuRow';

interface Props {
  title: string;
  expanded: boolean;
  onToggle: () => void;
  children: ReactNode;
}

const ID = 'menu_app_accordion';
const TEST_IDS = { row: `${ID}_touch`, label: `${ID}_tile`, sign: `${ID}_plus_minus_icon` };

/** A group of the menu's links. */
export const AppAccordion = ({ title, expanded, onToggle, children }: Props) => (
  <View testID="menu_app_accordion_container">
    <MenuRow label={title} isOpen={expanded} onPress={onToggle} testIDs={TEST_IDS} />
    {expanded && <View testID="menu_app_accordion_childrens_container">{children}</View>}
  </View>
);
