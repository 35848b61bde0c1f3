/**
 * Sheet on the home page in which the shopper chooses a product category in two steps. It opens by itself after a
 * delay, but only once until the app starts again.
 */
import { useEffect, useState } from 'react';
import { Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { isNesterraConcept } from '@/config/shops';
import { getConfiguration } from '@/services/configuration/configSelectors';
import { reportAnalyticsEvent } from '@/services/reports';
import { useRequest } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { textColorOnBrand } from '@/ui/theme/brand';
import { useAppInForeground } from '@/ui/useAppInForeground';
import {
  type Category,
  departmentTree,
  getDepartmentsDataResponse,
  markCategorySheetShown,
  showCategorySheet,
} from '../state/departments';
import { canOpenCategorySheet, isCategorySheetOpen, isCategorySheetPending } from '../state/homePopups';
import { DepartmentSheet, getLoadingErrorMessage, useOpenDepartment } from './DepartmentSheet';

const reportSheetEvent = (eventAction: string, eventLabel = '') =>
  void reportAnalyticsEvent(
    { eventCategory: 'Category pop up', eventAction, eventLabel },
    'UHPDepartmentsClick',
  );

/**
 * Opens the sheet after a delay. If the shopper opens a dialog or leaves the app, the delay starts again afterwards.
 */
function useOpenSheetAfterDelay() {
  const dispatch = useDispatch();
  // The value is in milliseconds, although its name says seconds.
  const { uhpDeptTimerinSec: delayInMilliseconds = 10_000 } = useSelector(getConfiguration);
  const isAppActive = useAppInForeground();
  const canOpen = useSelector(canOpenCategorySheet) && isAppActive;
  const isSheetPending = useSelector(isCategorySheetPending);

  // Loads the categories before the delay has passed, because the sheet only opens when they are loaded.
  useRequest(departmentTree, isSheetPending ? {} : undefined, { reload: 'never' });
  useEffect(() => {
    if (!canOpen) return;
    const timer = setTimeout(() => {
      dispatch(showCategorySheet());
      dispatch(markCategorySheetShown());
      reportSheetEvent('Viewed');
    }, delayInMilliseconds);
    return () => clearTimeout(timer);
  }, [canOpen, delayInMilliseconds, dispatch]);
}

function StepIndicator({ step }: { step: 1 | 2 }) {
  const isSecondStep = step === 2;
  return (
    <View style={styles.steps}>
      <View style={[styles.marker, styles.reached]}>
        <Text style={[styles.step, styles.stepReached]}>{isSecondStep ? 'STEP 1 ✓' : 'STEP 1'}</Text>
      </View>
      <View style={[styles.line, isSecondStep && styles.reached]} />
      <View style={[styles.marker, isSecondStep && styles.reached]}>
        <Text style={[styles.step, isSecondStep && styles.stepReached]}>STEP 2</Text>
      </View>
    </View>
  );
}

export function CategorySheet() {
  const isOpen = useSelector(isCategorySheetOpen);
  const { categories, error } = useSelector(getDepartmentsDataResponse);
  const [selectedCategory, setSelectedCategory] = useState<Category>();
  const openDepartment = useOpenDepartment();
  useOpenSheetAfterDelay();

  if (!isOpen) return null;
  const sheetProps = {
    heading: isNesterraConcept(BUILD_CONCEPT) ? '2 steps to dream home' : '2 steps to a new look',
    emptyText: error
      ? getLoadingErrorMessage('categories')
      : 'There are no sub-categories available, please select different category',
    onDismiss: () => reportSheetEvent('Dismissed'),
  };
  if (!selectedCategory) {
    return (
      <DepartmentSheet
        {...sheetProps}
        title="Step 1: Select Product Category"
        entries={categories}
        onSelect={(category) => {
          reportSheetEvent('Category1 Clicked', category.title);
          setSelectedCategory(category);
        }}
      >
        <StepIndicator step={1} />
      </DepartmentSheet>
    );
  }
  return (
    <DepartmentSheet
      {...sheetProps}
      title={`Step 2: Select The ${selectedCategory.title ?? ''} Products`}
      entries={selectedCategory.subCategories ?? []}
      onBack={() => setSelectedCategory(undefined)}
      onSelect={(category) => {
        reportSheetEvent('Category2 Clicked', category.title);
        openDepartment(category);
      }}
    >
      <StepIndicator step={2} />
    </DepartmentSheet>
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
  stepReached: { color: textColorOnBrand },
  line: { width: 48, height: 2, backgroundColor: palette.common.offWhite },
}));
