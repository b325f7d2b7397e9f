/** A fake `ResizeObserver`, since tests have no layout: `resize(element, { width: 300 })` reports a size to the element's observers. */
export function fakeResizeObserver(): (element: Element, size: { readonly width?: number; readonly height?: number }) => void {
  const observers = new Set<FakeResizeObserver>();

  class FakeResizeObserver implements ResizeObserver {
    readonly elements = new Set<Element>();

    constructor(readonly report: ResizeObserverCallback) {
      observers.add(this);
    }
    /**
     * Nothing is reported here, whereas a browser delivers a first size soon after observing
     * starts. A test has to call the returned function for that.
     */
    observe(element: Element): void {
      this.elements.add(element);
    }
    unobserve(element: Element): void {
      this.elements.delete(element);
    }
    disconnect(): void {
      observers.delete(this);
    }
  }
  // Only observers constructed after this line are fakes, so call this before the code under test
  // creates its own.
  vi.stubGlobal('ResizeObserver', FakeResizeObserver);

  return (target, { width = 0, height = 0 }) => {
    // A dimension left out is reported as 0: `{ width: 300 }` gives a height of 0.
    const contentRect = { width, height, top: 0, left: 0, right: width, bottom: height, x: 0, y: 0 };
    for (const observer of observers)
      if (observer.elements.has(target)) observer.report([{ target, contentRect } as unknown as ResizeObserverEntry], observer);
  };
}
