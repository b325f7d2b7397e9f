/**
 * Of the parts of a scrolled page, the one that the user looks at: the first that is wholly in view, or else the one of which most is.
 * `chosen` goes before the other whole ones: at the end of the page, a part cannot be scrolled to the top.
 */
export function elementInView<E extends Element>(
  elements: readonly E[],
  view: { readonly top: number; readonly bottom: number },
  chosen?: E,
): E | undefined {
  const heights = elements.map((element) => {
    const { top, bottom, height } = element.getBoundingClientRect();
    const visible = Math.min(bottom, view.bottom) - Math.max(top, view.top);
    return { element, visible, isWhole: visible > height - 1 };
  });
  const whole = heights.filter(({ isWhole }) => isWhole);
  const [highest] = heights.sort((a, b) => b.visible - a.visible);
  return (whole.find(({ element }) => element === chosen) ?? whole[0] ?? highest)?.element;
}
