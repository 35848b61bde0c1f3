import { useEffect } from 'react';
import { ScrollView, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { reportAnalyticsEvent } from '@/services/reports';
import { createStyles } from '@/ui/theme';
import { Sheet } from '@/ui/views/BottomSheet';
import { Overlay } from '@/ui/views/Overlay';
import { hideMembershipInfoModal } from '../state/membershipDrawer';
import { programmeName } from '../state/programmeNames';
import { MembershipInfo } from './MembershipInfo';

/** Presents the membership in a sheet above the current screen. */
export default function MembershipSheet() {
  const dispatch = useDispatch();
  const close = () => dispatch(hideMembershipInfoModal());
  useEffect(() => {
    const nameInCapitals = programmeName.toUpperCase();
    // The single quote looks like a mistake, but analytics knows the event by this name.
    const existingEventName = `Viewed ${nameInCapitals} 'pop up`;
    const viewEvent = {
      eventName: 'LoginPopUp',
      eventCategory: `${nameInCapitals || 'Membership'} pop up`,
      eventAction: nameInCapitals ? existingEventName : 'Viewed membership pop up',
    };
    void reportAnalyticsEvent(viewEvent, 'MembershipLoginPopup');
  }, []);
  return (
    <Overlay
      label={`${programmeName} membership`}
      onClose={close}
      testID="membershipDrawer_modal"
      outsideTestID="membershipDrawer_backdrop"
    >
      <View testID="membershipDrawer_overlay" style={styles.overlay}>
        <Sheet style={styles.sheet} onClose={close} pullerTestID="cart_abandon_modal_puller">
          <ScrollView testID="membershipDrawer_bottomSheet" showsVerticalScrollIndicator={false}>
            <View testID="membershipDrawer_membershipInfo">
              <MembershipInfo buttonLocation="drawer" />
            </View>
          </ScrollView>
        </Sheet>
      </View>
    </Overlay>
  );
}

const styles = createStyles(() => ({
  overlay: { flex: 1, justifyContent: 'flex-end', pointerEvents: 'box-none' },
  sheet: { height: '90%' },
}));
