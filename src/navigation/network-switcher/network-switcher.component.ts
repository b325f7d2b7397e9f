/*
 * Shows the networks that the view model lists, and adds what needs the DOM: the swipe that closes
 * a panel, and the focus that survives a reordering. The dialog's data decides between popup and
 * panel, and its absence means a page. The constructor passes the wanted kinds to the view model,
 * which starts from a loading view until its lists arrive.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { afterNextRender, ChangeDetectionStrategy, Component, computed, effect, ElementRef, inject, Injector } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { SwipeDirective } from '@ui-kit/layout/swipe.directive';
import { FailureNoteDirective } from '@ui-kit/list-states/failure-note.directive';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import { NetworkLogoComponent } from '../header/network-logo.component';
import { type Network, type NetworkSwitcherData, NetworkSwitcherViewModel } from './network-switcher.view-model';

/** The list of the user's networks, in a popup, a panel or a page. */
@Component({
  selector: 'kiv-network-switcher',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FailureNoteDirective, MatButton, MatIcon, MatIconButton, NetworkLogoComponent, SearchInputComponent],
  providers: [NetworkSwitcherViewModel],
  templateUrl: './network-switcher.component.html',
  styleUrl: './network-switcher.component.scss',
  hostDirectives: [SwipeDirective],
  host: { '[class.is-panel]': 'isPanel', '[class.is-page]': '!dialog' },
})
export class NetworkSwitcherComponent {
  protected readonly dialog = inject<NetworkSwitcherData>(DIALOG_DATA, { optional: true });
  protected readonly isPanel = !!this.dialog?.isPanel;
  protected readonly viewModel = inject(NetworkSwitcherViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  /**
   * Undefined while networks are loading or some cannot be read, since a count would then be too
   * low.
   */
  protected readonly found = computed(() => {
    const { groups, isIncomplete, isLoading } = this.view();
    return isIncomplete || isLoading ? undefined : groups.flatMap(({ networks }) => networks).length;
  });
  protected readonly pinLabel = ({ name }: Network) => $localize`:@@orgselect_lib.pin:Pin ${name}:name:`;

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  constructor() {
    effect(() => {
      // Read just to run this effect again on each new view.
      this.view();
      this.keepFocus();
    });
    // A page has no dialog data and so lists events.
    this.viewModel.params.set({ kinds: this.dialog?.kinds ?? ['ORG'] });
    // Like a drawer, the panel closes by a swipe towards its edge.
    inject(SwipeDirective).swipeDir.subscribe((direction) => {
      // A panel at the left closes by a swipe to the left. Popups and pages have no placement to
      // match.
      if (direction === this.dialog?.placement) this.viewModel.handle({ type: 'CLOSE' });
    });
  }

  /** A network moves when it is pinned, and the browser takes the focus from what moves. */
  private keepFocus(): void {
    const focused = document.activeElement as HTMLElement;
    if (!this.element.contains(focused)) return;
    // After a tap the list stays where it is; with a visible focus, as in keyboard use, it scrolls
    // along to the moved element.
    const preventScroll = !focused.matches(':focus-visible');
    // The effect runs outside an injection context, so the injector has to be passed.
    afterNextRender(() => focused.focus({ preventScroll }), { injector: this.injector });
  }
}
