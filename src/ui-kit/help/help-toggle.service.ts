import { afterNextRender, DestroyRef, ElementRef, inject, Injectable, signal } from '@angular/core';
import { StorageService } from '@core/storage/storage.service';
import { BehaviorSubject, distinctUntilChanged, type Observable } from 'rxjs';

const storageKey = 'Mivora-help';

/** Whether the console shows its help. Off by default; the user's choice is stored on the device. */
@Injectable({ providedIn: 'root' })
export class HelpToggleService {
  private readonly storage = inject(StorageService);
  private readonly shown = new BehaviorSubject(this.storage.get(storageKey) === 'on');

  readonly isShown: Observable<boolean> = this.shown.pipe(distinctUntilChanged());

  /** What shows something while help is on. */
  private readonly helps = signal<readonly Element[]>([]);

  /** For the constructor of a component that is help. */
  offer(): void {
    const element = inject<ElementRef<Element>>(ElementRef).nativeElement;
    afterNextRender(() => this.helps.update((helps) => [...helps, element]));
    inject(DestroyRef).onDestroy(() => this.helps.update((helps) => helps.filter((it) => it !== element)));
  }

  /** Whether the page has help, or the dialog in which the element stands. */
  isOfferedBeside(element: Element): boolean {
    const placeOf = (it: Element) => it.closest('[role=dialog]');
    return this.helps().some((it) => placeOf(it) === placeOf(element));
  }

  toggle(on: boolean): void {
    this.storage.set(storageKey, on ? 'on' : 'off');
    this.shown.next(on);
  }
}
