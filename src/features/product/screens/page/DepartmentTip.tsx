/** Tells once, while the app runs, that the header leads to the other departments. */
import { useEffect, useState } from 'react';
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getShowPDPDeptToolTip, setShowPDPDeptToolTip } from '@/features/catalogue/state/openedProduct';
import { getShowUHPDeptModel } from '@/features/home/state/departments';
import { createStyles } from '@/ui/theme';
import { IconButton } from '@/ui/views/IconButton';

const TIME = 3000;

export function DepartmentTip() {
  const [isShown, setShown] = useState(getShowPDPDeptToolTip);
  const { showPDPModel } = useSelector(getShowUHPDeptModel);
  useEffect(() => {
    setShowPDPDeptToolTip(false);
    const timer = setTimeout(() => setShown(false), TIME);
    return () => clearTimeout(timer);
  }, []);
  if (!isShown || showPDPModel) return null;
  return (
    <View testID="pdp_dept_tooltip_parent" style={styles.tip}>
      <View testID="pdp_dept_tooltip_msg_container" style={styles.message}>
        <Text style={styles.tag}>NEW</Text>
        <Text style={styles.text}>Explore all categories we offer</Text>
      </View>
      <IconButton
        icon="close"
        label="Close"
        testID="pdp_dept_tooltip_cross_icon"
        onPress={() => setShown(false)}
      />
    </View>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  tip: {
    position: 'absolute',
    zIndex: 1,
    top: 8,
    left: 16,
    right: 16,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 16,
    borderRadius: 8,
    backgroundColor: palette.background.white,
    boxShadow: '0 2px 12px #00000033',
  },
  message: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
  tag: { fontFamily: typography.fontFamilyBold, fontSize: 12, color: palette.primary.main },
  text: { flexShrink: 1, ...texts.body },
}));
