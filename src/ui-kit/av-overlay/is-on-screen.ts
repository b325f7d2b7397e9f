import { Observable } from 'rxjs';

/** Whether at least a quarter of an element can be seen, now and after every change. */
export function isOnScreen(element: HTMLElement): Observable<boolean> {
  return new Observable((subscriber) => {
    const report = (entries: readonly IntersectionObserverEntry[]) => subscriber.next(entries.at(-1)!.intersectionRatio >= 0.25);
    const observer = new IntersectionObserver(report, { threshold: 0.25 });
    observer.observe(element);
    return () => observer.disconnect();
  });
}
