import { Observable } from 'rxjs';

/** Emits when the content boxes of the elements are known, and whenever one of them changes. */
export function contentSize(...elements: readonly Element[]): Observable<void> {
  return new Observable((subscriber) => {
    const observer = new ResizeObserver(() => subscriber.next());
    for (const element of elements) observer.observe(element);
    return () => observer.disconnect();
  });
}
