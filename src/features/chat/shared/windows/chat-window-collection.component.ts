import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { NavigationService } from '@navigation/router/navigation.service';
import { AccountDisabledService } from '@navigation/startup/account-disabled.service';
import { contentSize } from '@ui-kit/layout/content-size';
import { ChatWindowComponent } from './chat-window.component';
import { ChatWindowService } from './chat-window.service';

/** The width of a window and the gap beside it, in pixels. */
const WINDOW = 328 + 8;
/** What expanded windows leave free at least, for the page and for minimised windows. */
const FREE = 320;

/** The open chat windows: docked at the bottom of the screens, the first at the right. Phones, the inbox and the sign-in have none. */
@Component({
  selector: 'kiv-chat-lib-chat-window-collection',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChatWindowComponent],
  template: `
    @if (isShown()) {
      @for (window of windows(); track window.chatId) {
        <kiv-chat-lib-chat-window-view [window]="window" [accesskey]="$index + 1" [class.minimized]="window.isMinimized" />
      }
    }
  `,
  styleUrl: './chat-window-collection.component.scss',
  encapsulation: ViewEncapsulation.None, // the page makes space for them
})
export class ChatWindowCollectionComponent {
  private readonly service = inject(ChatWindowService);
  private readonly navigation = inject(NavigationService);
  private readonly accountDisabled = inject(AccountDisabledService);
  private readonly size = toSignal(inject(DeviceDetectService).sizeCategory);

  protected readonly windows = toSignal(this.service.windows, { requireSync: true });
  protected readonly isShown = computed(
    () => !this.size()?.isPhone && !this.service.isInInbox() && !this.navigation.isPlain() && !this.accountDisabled.isShutOut(),
  );

  constructor() {
    effect((onCleanup) => {
      document.body.classList.toggle('has-docked-chats', this.isShown() && this.windows().some(({ isMinimized }) => isMinimized));
      onCleanup(() => document.body.classList.remove('has-docked-chats'));
    });
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      contentSize(host)
        .pipe(takeUntilDestroyed(destroyRef))
        .subscribe(() => this.service.fit(Math.max(1, Math.floor((host.clientWidth - FREE) / WINDOW))));
    });
  }
}
