import { effect, untracked } from '@angular/core';
import { distinctUntilChanged, map, type Observable, ReplaySubject } from 'rxjs';

/**
 * The parameters of the view model of a widget or a dialog, which its component hands over.
 *
 *     readonly params = new WidgetParams<{ readonly orgId: string }>(); // in the view model
 *     this.viewModel.params.bind(() => ({ orgId: this.orgId() })); // in the constructor of a widget
 *     this.viewModel.params.set(inject(MAT_DIALOG_DATA)); // in that of a dialog, and in tests
 */
export class WidgetParams<P extends object> {
  private readonly values = new ReplaySubject<P>(1);
  private latest?: P;

  /** For the view. Emits as soon as the parameters are known, and when one of them changes. */
  readonly changes: Observable<P> = this.values;

  /** For `handle`. */
  get value(): P {
    if (!this.latest) throw new Error('The component has not handed over the parameters yet.');
    return this.latest;
  }

  /** Emits as soon as the parameters are known, and when this one changes. */
  select<K extends keyof P>(key: K): Observable<P[K]> {
    return this.values.pipe(
      map((params) => params[key]),
      distinctUntilChanged(),
    );
  }

  set(params: P): void {
    if (this.latest && isSameParams(this.latest, params)) return;
    this.latest = params;
    this.values.next(params);
  }

  /** Updates the parameters whenever an input used by `read` changes. Needs an injection context. */
  bind(read: () => P): void {
    effect(() => {
      const params = read();
      untracked(() => this.set(params));
    });
  }
}

export function isSameParams<P extends object>(a: P, b: P): boolean {
  return (Object.keys({ ...a, ...b }) as (keyof P)[]).every((key) => a[key] === b[key]);
}
