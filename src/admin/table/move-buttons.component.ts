import { LiveAnnouncer } from '@angular/cdk/a11y';
import { ApplicationRef, ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';

/** Give an entry of a list another place: `<mv-move-buttons [name]="room.name" [index]="i" [count]="rooms.length" (move)="move(i, $event)" />`. */
@Component({
  selector: 'mv-move-buttons',
  imports: [MatIcon, MatIconButton],
  template: `
    <button
      matIconButton
      type="button"
      disabledInteractive
      [disabled]="index() === 0"
      [attr.aria-label]="labels.up(name())"
      (click)="press(index() - 1, $event)"
    >
      <mat-icon svgIcon="kiv-keyboard-arrow-up" />
    </button>
    <button
      matIconButton
      type="button"
      disabledInteractive
      [disabled]="index() === count() - 1"
      [attr.aria-label]="labels.down(name())"
      (click)="press(index() + 1, $event)"
    >
      <mat-icon svgIcon="kiv-keyboard-arrow-down" />
    </button>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MoveButtonsComponent {
  /** Of the entry. */
  readonly name = input.required<string>();
  readonly index = input.required<number>();
  readonly count = input.required<number>();
  /** Emits the index to which the entry moves. */
  readonly move = output<number>();

  private readonly application = inject(ApplicationRef);
  private readonly announcer = inject(LiveAnnouncer);
  protected readonly labels = {
    up: (name: string) => $localize`:@@org_admin.grid.move_up:Move ${name}:name: up`,
    down: (name: string) => $localize`:@@org_admin.grid.move_down:Move ${name}:name: down`,
  };

  protected press(to: number, { currentTarget }: Event): void {
    if (to < 0 || to >= this.count()) return;
    this.move.emit(to);
    // A button loses the focus when its entry moves in the document. The next key press may follow at once.
    this.application.tick();
    (currentTarget as HTMLElement).focus();
    void this.announcer.announce($localize`:@@org_admin.grid.place:Place ${to + 1}:place: of ${this.count()}:count:`);
  }
}
