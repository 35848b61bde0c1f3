/** In two steps from the home page into a category: comes by itself after a while, once until the app starts again. */
import { useEffect, useState } from 'react';
import { Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { isNesterraConcept } from '@/config/shops';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import { newGaEventTracker } from '@/services/reports';
import { useRequest } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { inkOnBrand } from '@/ui/theme/brand';
import { useAppActive } from '@/ui/useAppActive';
import {
  type Category,
  departmentTree,
  getDepartmentsDataResponse,
  getShowUHPDeptModel,
  setShownUHPModel,
  showUHPDepartmentModel,
} from '../state/departments';
import { canOfferCategories, isCategoryOfferPending } from '../state/homePopups';
import { DepartmentSheet, getLoadingErrorMessage, useOpenDepartment } from './DepartmentSheet';

const reportOfferEvent = (eventAction: string, eventLabel = '') =>
  void newGaEventTracker(
    { eventCategory: 'Category pop up', eventAction, eventLabel },
    'UHPDepartmentsClick',
  );

/** Whatever gets in the way starts the wait anew. */
function useOfferAfterDelay() {
  const dispatch = useDispatch();
  const { uhpDeptTimerinSec: milliseconds = 10000 } = useSelector(getReactConfigStateSelector);
  const isAppActive = useAppActive();
  const isDue = useSelector(canOfferCategories) && isAppActive;

  useRequest(departmentTree, useSelector(isCategoryOfferPending) ? {} : undefined, 'never');
  useEffect(() => {
    if (!isDue) return;
    const timer = setTimeout(() => {
      dispatch(showUHPDepartmentModel());
      dispatch(setShownUHPModel());
      reportOfferEvent('Viewed');
    }, milliseconds);
    return () => clearTimeout(timer);
  }, [isDue, milliseconds, dispatch]);
}

function StepIndicator({ isSecond }: { isSecond: boolean }) {
  return (
    <View style={styles.steps}>
      <View style={[styles.marker, styles.reached]}>
        <Text style={[styles.step, styles.stepReached]}>{isSecond ? 'STEP 1 ✓' : 'STEP 1'}</Text>
      </View>
      <View style={[styles.line, isSecond && styles.reached]} />
      <View style={[styles.marker, isSecond && styles.reached]}>
        <Text style={[styles.step, isSecond && styles.stepReached]}>STEP 2</Text>
      </View>
    </View>
  );
}

export function CategoryOffer() {
  const { showUHPModel } = useSelector(getShowUHPDeptModel);
  const { categories, error } = useSelector(getDepartmentsDataResponse);
  const [chosen, setChosen] = useState<Category>();
  const open = useOpenDepartment();
  useOfferAfterDelay();

  if (!showUHPModel) return null;
  const common = {
    heading: isNesterraConcept(BUILD_CONCEPT) ? '2 steps to dream home' : '2 steps to a new look',
    emptyText: error
      ? getLoadingErrorMessage('categories')
      : 'There are no sub-categories available, please select different category',
    onDismiss: () => reportOfferEvent('Dismissed'),
    children: <StepIndicator isSecond={!!chosen} />,
  };
  return chosen ? (
    <DepartmentSheet
      {...common}
      title={`Step 2: Select The ${chosen.title ?? ''} Products`}
      entries={chosen.subCategories ?? []}
      onReturn={() => setChosen(undefined)}
      onPress={(entry) => {
        reportOfferEvent('Category2 Clicked', entry.title);
        open(entry);
      }}
    />
  ) : (
    <DepartmentSheet
      {...common}
      title="Step 1: Select Product Category"
      entries={categories}
      onPress={(entry) => {
        reportOfferEvent('Category1 Clicked', entry.title);
        setChosen(entry);
      }}
    />
  );
}

const styles = createStyles(({ palette, typography }) => ({
  steps: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 24,
    paddingBottom: 16,
  },
  marker: {
    minWidth: 80,
    paddingHorizontal: 12,
    alignItems: 'center',
    borderRadius: 12,
    backgroundColor: palette.common.offWhite,
  },
  reached: { backgroundColor: palette.primary.main },
  step: { fontFamily: typography.fontFamilyBold, fontSize: 12, lineHeight: 24, color: palette.text.link },
  stepReached: { color: inkOnBrand },
  line: { width: 48, height: 2, backgroundColor: palette.common.offWhite },
}));
