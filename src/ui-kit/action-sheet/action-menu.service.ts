import { afterEveryRender, ApplicationRef, createComponent, inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { Observable, takeUntil } from 'rxjs';
import { ActionMenuComponent } from './action-menu.component';
import type { ActionSheetAction } from './action-sheet.component';
import { type ActionSheetBuilder, ActionSheetService } from './action-sheet.service';

/**
 * Lets the user pick one of a button's few actions: from a menu at the button, on a phone from a sheet.
 * Nothing is rendered until it is opened, which suits the rows of long lists.
 */
@Injectable({ providedIn: 'root' })
export class ActionMenuService {
  private readonly application = inject(ApplicationRef);
  private readonly device = inject(DeviceDetectService);
  private readonly sheets = inject(ActionSheetService);

  /**
   * Emits the event of the chosen action, or completes without a value when dismissed. The focus returns to the button. When that disappears,
   * its actions are no longer offered, and the menu closes.
   */
  open<Event>(
    button: HTMLElement,
    title: string,
    actions: readonly ActionSheetAction<Event>[],
    direction?: 'before' | 'after',
  ): Observable<Event> {
    const choice = this.device.isPhone ? this.openSheet(title, actions) : this.openMenu(button, title, actions, direction);
    return choice.pipe(takeUntil(this.disappears(button)));
  }

  private disappears(button: HTMLElement): Observable<void> {
    return new Observable((subscriber) => {
      const look = () => {
        if (!button.isConnected) subscriber.next();
      };
      const looking = afterEveryRender({ read: look }, { injector: this.application.injector });
      return () => looking.destroy();
    });
  }

  private openSheet<Event>(title: string, actions: readonly ActionSheetAction<Event>[]): Observable<Event> {
    const sheet: ActionSheetBuilder<Event> = this.sheets.builder
      .title(title)
      .addCancel($localize`:@@common_lib.dialog_actions.close:Close`);
    actions.forEach((action) => sheet.addAction(action));
    return sheet.open();
  }

  private openMenu<Event>(
    button: HTMLElement,
    title: string,
    actions: readonly ActionSheetAction<Event>[],
    direction: 'before' | 'after' = 'before',
  ): Observable<Event> {
    return new Observable((subscriber) => {
      const menu = createComponent(ActionMenuComponent<Event>, { environmentInjector: this.application.injector });
      menu.setInput('area', button.getBoundingClientRect());
      menu.setInput('label', title);
      menu.setInput('actions', actions);
      menu.setInput('direction', direction);
      menu.instance.chosen.subscribe((event) => {
        button.focus({ preventScroll: true }); // a dialog that opens now gives the focus back there when it closes
        subscriber.next(event);
      });
      menu.instance.closed.subscribe(() => {
        button.focus({ preventScroll: true });
        subscriber.complete();
      });
      document.body.append(menu.location.nativeElement);
      this.application.attachView(menu.hostView);
      menu.changeDetectorRef.detectChanges();
      menu.instance.open(); // during the press, so that a second one opens no other menu
      return () => menu.destroy();
    });
  }
}
