import { useIsFocused, useRoute } from '@react-navigation/native';
import { useEffect } from 'react';
import { trackScreenView } from '@/app/analytics';
import { MoEtrackScreenView } from '@/features/analytics/api/marketing';
import { startTrace } from '@/platform/firebase';
import { moengage } from '@/platform/moengage';

/** Reports every look at the page and how long it took to stand, and lets marketing show what it has for it. */
export function usePageReports() {
  const { name } = useRoute();
  const isFocused = useIsFocused();

  useEffect(() => {
    if (!isFocused) return;
    MoEtrackScreenView(name);
    moengage.showInApp();
    moengage.showNudge();
    void trackScreenView(name);
  }, [isFocused, name]);

  useEffect(() => {
    const stop = startTrace(name, { screen: name });
    // Not every browser can tell when it is idle; those report no time.
    const idle = globalThis.requestIdleCallback?.(stop);
    return () => {
      if (idle !== undefined) cancelIdleCallback(idle);
    };
  }, [name]);
}
