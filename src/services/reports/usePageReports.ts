import { useIsFocused, useRoute } from '@react-navigation/native';
import { useEffect } from 'react';
import { startTrace } from '@/platform/firebase';
import { moengage } from '@/platform/moengage';
import { trackScreenView } from '@/services/reports';
import { sendClarityScreenName } from '@/services/reports/clarity';
import { logMoengageScreenView } from '@/services/reports/marketing';

/** Reports that the shopper has opened a page, and shows the marketing service's messages for this page. */
export function reportPageViewAndShowMessages(name: string) {
  logMoengageScreenView(name);
  moengage.showInApp();
  moengage.showNudge();
  void trackScreenView(name);
}

/** Reports how long a page takes to load. Reports nothing if the shopper leaves the page before it is loaded. */
export function usePageLoadTrace(name: string) {
  useEffect(() => {
    const stopTrace = startTrace(name, { screen: name });
    // The page is loaded when the app is idle. Browsers without `requestIdleCallback` report nothing.
    const idleCallback = globalThis.requestIdleCallback?.(stopTrace);
    const dropTraceIfLeftEarly = () => {
      // If the trace is never stopped, it isn't reported.
      if (idleCallback !== undefined) cancelIdleCallback(idleCallback);
    };
    return dropTraceIfLeftEarly;
  }, [name]);
}

/**
 * Reports each visit to a page, and how long the page takes to load. Also shows the marketing service's messages for
 * the page. The page is reported with the route's name if you don't pass another name.
 */
export function usePageReportsAndMessages(reportedName?: string) {
  const route = useRoute();
  const name = reportedName ?? route.name;
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused) return;
    reportPageViewAndShowMessages(name);
    // Session recordings already get the route's name from the navigator, so only send them another name.
    if (reportedName) sendClarityScreenName(reportedName);
  }, [isFocused, name, reportedName]);
  usePageLoadTrace(name);
}
