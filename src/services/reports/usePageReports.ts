import { useIsFocused, useRoute } from '@react-navigation/native';
import { useEffect } from 'react';
import { startTrace } from '@/platform/firebase';
import { moengage } from '@/platform/moengage';
import { trackScreenView } from '@/services/reports';
import { sendClarityScreenName } from '@/services/reports/clarity';
import { MoEtrackScreenView } from '@/services/reports/marketing';

/** Reports that the shopper sees a page, and lets the marketing service show its messages for this page. */
export function reportPageView(name: string) {
  MoEtrackScreenView(name);
  moengage.showInApp();
  moengage.showNudge();
  void trackScreenView(name);
}

/** Measures how long a page takes until it is completely shown. Reports nothing if the shopper leaves it earlier. */
export function usePageTrace(name: string) {
  useEffect(() => {
    const stopTrace = startTrace(name, { screen: name });
    // The page is complete as soon as the app is idle. Browsers without this function report no time.
    const idleCallback = globalThis.requestIdleCallback?.(stopTrace);
    return () => {
      // A trace that is never stopped isn't reported.
      if (idleCallback !== undefined) cancelIdleCallback(idleCallback);
    };
  }, [name]);
}

/**
 * Reports each visit to a page, and how long the page took to load. Pass `reportedName` if it isn't the route's name.
 */
export function usePageReports(reportedName?: string) {
  const route = useRoute();
  const name = reportedName ?? route.name;
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused) return;
    reportPageView(name);
    // The navigator reports the names of routes to the session recording, so only a different name is reported here.
    if (reportedName) sendClarityScreenName(reportedName);
  }, [isFocused, name, reportedName]);
  usePageTrace(name);
}
