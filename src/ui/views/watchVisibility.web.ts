import type { View } from 'react-native';

/** Returns the closest parent that scrolls. */
function findScrollingPage(element: Element) {
  let page = element.parentElement;
  while (page && getComputedStyle(page).overflowY !== 'auto') page = page.parentElement;
  return page;
}

/**
 * Calls `onChange` whenever the view becomes visible or hidden, and returns a function that stops this. Up to `margin`
 * points outside the window, the view still counts as visible.
 */
export function watchVisibility(view: View, margin: number, onChange: (isVisible: boolean) => void) {
  // In a browser, the ref of a view is its HTML element.
  const element = view as unknown as Element;
  const cssMargin = `${margin}px`;
  // Safari before 26 and Firefox before 141 don't support `scrollMargin`.
  const hasScrollMargin = 'scrollMargin' in IntersectionObserver.prototype;
  const observer = new IntersectionObserver(([entry]) => onChange(entry?.isIntersecting ?? false), {
    // Browsers without `scrollMargin` apply the margin only at the edges of the root. So the root must be the element
    // that scrolls, which is the page and not the window.
    root: hasScrollMargin ? null : findScrollingPage(element),
    rootMargin: cssMargin,
    scrollMargin: cssMargin,
  });
  observer.observe(element);
  return () => observer.disconnect();
}
