/// <reference lib="dom" />
import type { Page } from '@playwright/test';

/**
 * What is out of place on the current screen in Firefox 115 to 120, which ignore every rule with `:has()`: texts, pictures and controls that
 * lie on each other there, have vanished, or are outside the window.
 */
export const brokenWithoutHas = (page: Page): Promise<string[]> =>
  page.evaluate(() => {
    interface Part {
      readonly node: Element | Text;
      readonly box: DOMRect;
    }

    // Measured while all rules still apply. Overlaps found now are there in any browser, and are
    // left out of the result.
    const before = parts();
    const known = overlaps(before);
    const changed = [...document.styleSheets].flatMap(({ cssRules }) => withoutHas(cssRules));
    const after = parts();
    const reachable = new Set(after.filter((part) => !isOutside(part)).map(({ node }) => node));
    const gone = before.filter((part) => !isOutside(part) && !reachable.has(part.node));
    const found = [...gone.map(({ node }) => `${nameOf(node)} is gone`), ...overlaps(after)];
    // Puts the selectors back, so the page looks as before to whatever the test does next.
    changed.forEach(([rule, selector]) => (rule.selectorText = selector));
    return [...new Set(found)].filter((it) => !known.includes(it));

    /** Returns the changed rules with their selectors. Within `:is()` and `:where()`, only the part with `:has()` is ignored. */
    function withoutHas(rules: CSSRuleList): (readonly [CSSStyleRule, string])[] {
      return [...rules].flatMap((rule) => {
        if (!(rule instanceof CSSStyleRule)) return rule instanceof CSSGroupingRule ? withoutHas(rule.cssRules) : [];
        const selector = rule.selectorText;
        if (!selector.includes(':has(')) return [];
        // The browser ignores an assignment of an invalid selector. So `.a:has(b)` stays as it was
        // and is then set to `:not(*)`, which matches nothing, while `:is(.a, .b:has(c))` accepts
        // the change and still matches `.a`.
        rule.selectorText = selector.replaceAll(':has(', ':unknown(');
        if (rule.selectorText === selector) rule.selectorText = ':not(*)';
        return [[rule, selector] as const];
      });
    }

    /** A text has a part for each of its lines. */
    function parts(): Part[] {
      const found: Part[] = [];
      const range = document.createRange();
      const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_TEXT);
      while (walker.nextNode()) {
        const node = walker.currentNode as Element | Text;
        const isText = node instanceof Text;
        if (isText ? !node.data.trim() : !node.matches('a, button, input, textarea, select, img, video')) continue;
        // A text node has no `checkVisibility`, so its parent answers for it.
        if (!(isText ? node.parentElement! : node).checkVisibility({ visibilityProperty: true, opacityProperty: true })) continue;
        if (isText) range.selectNodeContents(node);
        for (const box of (isText ? range : node).getClientRects()) if (box.width > 1 && box.height > 1) found.push({ node, box });
      }
      return found;
    }

    // Looks only sideways, as what lies further down can be scrolled to.
    function isOutside({ box }: Part): boolean {
      return box.left < -1 || box.right > innerWidth + 1;
    }

    function overlaps(all: readonly Part[]): string[] {
      // Sorted by their tops, so the search for `a` can end at the first box that starts below it.
      // With `a` from 10 to 30, a box starting at 24 shares 6 px and counts, and one starting at
      // 30 ends the loop.
      const sorted = [...all].sort((a, b) => a.box.top - b.box.top);
      return sorted.flatMap((a, i) => {
        const found: string[] = [];
        for (const b of sorted.slice(i + 1)) {
          const height = Math.min(a.box.bottom, b.box.bottom) - b.box.top;
          if (height <= 0) break;
          const width = Math.min(a.box.right, b.box.right) - Math.max(a.box.left, b.box.left);
          if (height <= 4 || width <= 4 || a.node.contains(b.node) || b.node.contains(a.node)) continue;
          // What scrolls passes below what does not.
          if (scrollerOf(a.node) === scrollerOf(b.node)) found.push([nameOf(a.node), nameOf(b.node)].sort().join(' lies on '));
        }
        return found;
      });
    }

    // Finds the nearest ancestor that scrolls or is sticky, or null where there is none.
    function scrollerOf({ parentElement }: Node): Element | null {
      if (!parentElement) return null;
      const { overflowY, position } = getComputedStyle(parentElement);
      return /auto|scroll/.test(overflowY) || position === 'sticky' ? parentElement : scrollerOf(parentElement);
    }

    function nameOf(node: Element | Text): string {
      // The clone has no children, so the report shows just the element's own tag and attributes.
      return node instanceof Text ? `"${node.data.trim()}"` : (node.cloneNode() as Element).outerHTML;
    }
  });
