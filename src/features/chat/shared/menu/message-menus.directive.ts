import { Directive, ElementRef, inject } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { LongPressDirective } from '@navigation/mobile/long-press.directive';

const MENU = 'button.menu';
/** The photos of the senders, which open their cards. */
const PHOTO = 'button.photo';

/** Further ways to the menus of the messages in an element: a long press, and the arrow keys from one menu or photo to the next. */
@Directive({
  selector: '[kivMessageMenus]',
  hostDirectives: [LongPressDirective],
  host: {
    '(contextmenu)': 'preventContextMenu($event)',
    '(keydown.arrowUp)': 'move($event, -1)',
    '(keydown.arrowDown)': 'move($event, 1)',
  },
})
export class MessageMenusDirective {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly device = inject(DeviceDetectService);

  constructor() {
    inject(LongPressDirective).held.subscribe(({ event }) => this.buttonOf(event)?.click());
  }

  /** Android would open the browser's menu on a long press. */
  protected preventContextMenu(event: Event): void {
    if (this.device.isPhone && this.buttonOf(event)) event.preventDefault();
  }

  protected move(event: Event, step: 1 | -1): void {
    const buttons = [...this.element.querySelectorAll<HTMLElement>(`${MENU}, ${PHOTO}`)];
    const index = buttons.indexOf(event.target as HTMLElement);
    if (index < 0) return;
    event.preventDefault();
    buttons[index + step]?.focus();
  }

  /** Undefined if the message has no menu. */
  private buttonOf({ target }: Event): HTMLElement | undefined {
    return (target as Element).closest('kiv-chat-lib-bubble')?.querySelector<HTMLElement>(MENU) ?? undefined;
  }
}
