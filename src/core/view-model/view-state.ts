import { BehaviorSubject, distinctUntilChanged, map, type Observable } from 'rxjs';

/**
 * A view model's own state, such as a search text or a page. Emits at once, and after every change: a signal would skip states that follow each
 * other within one turn, so services return streams, too.
 */
export class ViewState<T extends object> extends BehaviorSubject<T> {
  /** Fields that are not named keep their values. */
  update(changes: Partial<T>): void {
    this.next({ ...this.value, ...changes });
  }

  /** Emits at once, and when this field changes. */
  select<K extends keyof T>(key: K): Observable<T[K]> {
    return this.pipe(
      map((state) => state[key]),
      distinctUntilChanged(),
    );
  }
}
