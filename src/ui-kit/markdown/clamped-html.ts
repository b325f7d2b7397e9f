import { completeLinkElements } from '@core/links/link-elements';

export interface ClampedHtml {
  readonly innerHTML: string;
  /** How many lines of the paragraph with the class "clamp-here" may show. */
  readonly clampLines?: number;
  /** Whole elements were cut off. */
  readonly isHardTruncated: boolean;
}

const charsPerLine = 80;

/** Cuts rendered HTML to about the given number of lines. */
export function clampHtml(source: string, lines: number): ClampedHtml {
  const { body } = new DOMParser().parseFromString(source, 'text/html');
  completeLinkElements(body); // an address that shows as the link's text takes lines, too
  let remaining = lines;
  let clampLines: number | undefined;
  let isHardTruncated = false;

  const visit = (element: Element): void => {
    switch (element.tagName) {
      case 'BODY':
      case 'DIV':
        for (const child of [...element.children]) {
          if (remaining > 0) {
            visit(child);
          } else {
            child.remove();
            isHardTruncated = true;
          }
        }
        break;
      case 'OL':
      case 'UL':
        remaining -= element.childElementCount;
        break;
      case 'P': {
        const sourceLines = (element.textContent ?? '').split('\n');
        const breaks = element.querySelectorAll('br').length;
        const count = sourceLines.reduce((sum, { length }) => sum + Math.floor(length / charsPerLine) + 1, breaks);
        if (count > remaining) {
          element.classList.add('clamp-here');
          clampLines = remaining;
        }
        remaining -= count;
      }
    }
  };
  visit(body);
  return { innerHTML: body.innerHTML, clampLines, isHardTruncated };
}
