import type { View } from 'react-native';

export function watchVisibility(view: View, reach: number, report: (isVisible: boolean) => void) {
  const margin = `${reach}px`;
  const observer = new IntersectionObserver(([entry]) => report(entry?.isIntersecting ?? false), {
    rootMargin: margin,
    // Pages scroll inside the window, where the other margin has no effect.
    scrollMargin: margin,
  });
  // In the browser a view's handle is its element.
  observer.observe(view as unknown as Element);
  return () => observer.disconnect();
}
