import { useIsFocused, useRoute } from '@react-navigation/native';
import { useEffect } from 'react';
import { startTrace } from '@/platform/firebase';
import { moengage } from '@/platform/moengage';
import { trackScreenView } from '@/services/reports';
import { sendClarityScreenName } from '@/services/reports/clarity';
import { MoEtrackScreenView } from '@/services/reports/marketing';

/** Reports a look at a page, and lets marketing show what it has for it. */
export function reportPageView(name: string) {
  MoEtrackScreenView(name);
  moengage.showInApp();
  moengage.showNudge();
  void trackScreenView(name);
}

/** Reports how long the page took to stand. */
export function usePageTrace(name: string) {
  useEffect(() => {
    const stop = startTrace(name, { screen: name });
    // Not every browser can tell when it is idle; those report no time.
    const idle = globalThis.requestIdleCallback?.(stop);
    return () => {
      // Whoever leaves before that gives no time: the service hears only of traces that were stopped.
      if (idle !== undefined) cancelIdleCallback(idle);
    };
  }, [name]);
}

/** A page goes by its route's name, unless services know it by another. */
export function usePageReports(knownAs?: string) {
  const route = useRoute();
  const name = knownAs ?? route.name;
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused) return;
    reportPageView(name);
    // Session recordings have the names of routes from the navigator.
    if (knownAs) sendClarityScreenName(knownAs);
  }, [isFocused, name, knownAs]);
  usePageTrace(name);
}
