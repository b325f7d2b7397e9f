import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

/**
 * A session of a participant, in the colour of that person. The whole tile opens the session; what is pressed by itself stands in the slots:
 * `[top]` above the name, `[bottom]` below it, the rest in the foot.
 *
 *     <kiv-unconference-lib-session-tile [color]="tile.color" [name]="tile.name" (opened)="…">
 *       <kiv-unconference-lib-creator top … />
 *       <button>Join</button>
 *     </kiv-unconference-lib-session-tile>
 */
@Component({
  selector: 'kiv-unconference-lib-session-tile',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="head" [style.background-color]="color()">
      <div class="slot"><ng-content select="[top]" /></div>
      <h2>
        <button type="button" class="open" [title]="name()" (click)="opened.emit()">
          <span>{{ name() }}</span>
        </button>
      </h2>
      <div class="slot"><ng-content select="[bottom]" /></div>
    </div>
    <div class="foot"><ng-content /></div>
  `,
  styleUrl: './session-tile.component.scss',
})
export class SessionTileComponent {
  /** As `CreatorColors` gives it. */
  readonly color = input.required<string>();
  readonly name = input.required<string>();
  readonly opened = output();
}
