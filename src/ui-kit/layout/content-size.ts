import { Observable } from 'rxjs';

/** The content box of an element: its size now, and after every change. */
export function contentSize(element: Element): Observable<DOMRectReadOnly> {
  return new Observable((subscriber) => {
    const observer = new ResizeObserver((entries) => entries.forEach(({ contentRect }) => subscriber.next(contentRect)));
    observer.observe(element);
    return () => observer.disconnect();
  });
}
