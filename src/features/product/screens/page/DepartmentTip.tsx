import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { isDepartmentTipUnseen, setDepartmentTipUnseen } from '@/features/catalogue/state/openedProduct';
import { getDepartmentSheets } from '@/features/home/state/departments';
import { createStyles } from '@/ui/theme';
import { CompactText } from '@/ui/views/CompactText';
import { IconButton } from '@/ui/views/IconButton';

const TIP_DURATION_MS = 3000;

/** Tip that points to the department button in the header. It is shown once after each start of the app. */
export function DepartmentTip() {
  const [isShown, setShown] = useState(isDepartmentTipUnseen);
  const { showPDPModel: isDepartmentSheetOpen } = useSelector(getDepartmentSheets);
  useEffect(() => {
    setDepartmentTipUnseen(false);
    const timer = setTimeout(() => setShown(false), TIP_DURATION_MS);
    return () => clearTimeout(timer);
  }, []);
  if (!isShown || isDepartmentSheetOpen) return null;
  return (
    <View testID="pdp_dept_tooltip_parent" style={styles.tip}>
      <View style={styles.arrow} />
      <View testID="pdp_dept_tooltip_msg_container" style={styles.message}>
        <CompactText style={styles.tag}>NEW</CompactText>
        <CompactText style={styles.text}>Explore all categories we offer</CompactText>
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
    top: 10,
    right: 8,
    maxWidth: '96%',
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 16,
    borderRadius: 8,
    backgroundColor: palette.background.white,
    boxShadow: '0 2px 12px #00000033',
  },
  /** Points at the second icon from the right in the header. */
  arrow: {
    position: 'absolute',
    top: -6,
    right: 54,
    width: 12,
    height: 12,
    backgroundColor: palette.background.white,
    transform: [{ rotate: '45deg' }],
  },
  message: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
  tag: { fontFamily: typography.fontFamilyBold, fontSize: 12, color: palette.primary.main },
  text: { flexShrink: 1, ...texts.body },
}));
