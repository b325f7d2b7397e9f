/*
 * Lays out the Material form controls in their usual states, so that their styling can be compared
 * on one screen. Almost everything is set by plain attributes in the template and keeps no state
 * in the class. The exception is the field with an error, which needs a real form control that is
 * invalid and touched from the start.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatOption, MatSelect } from '@angular/material/select';
import { emailValidator } from '@core/forms/email-address';
import { ButtonToggleModule } from '@ui-kit/material/button-toggle';
import { ChipsModule } from '@ui-kit/material/chips';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { TabsModule } from '@ui-kit/material/tabs';
import { SampleComponent } from './sample.component';

/**
 * ReactiveFormsModule is needed for a single binding, the formControl of the second address field.
 * The other inputs hold native values, and the select, chips, toggles and segments keep their own
 * selection, so what a user changes here is lost when the section is destroyed.
 */
@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ButtonToggleModule,
    ChipsModule,
    FormFieldModule,
    MatCheckbox,
    MatOption,
    MatSelect,
    ReactiveFormsModule,
    SampleComponent,
    SlideToggleModule,
    TabsModule,
  ],
  template: `
    <mv-sample caption="Fields: empty, filled, with an error, disabled, a choice">
      <div class="fields">
        <mat-form-field>
          <mat-label>Email address</mat-label>
          <input matInput type="email" placeholder="name@example.test" />
        </mat-form-field>
        <mat-form-field>
          <mat-label>First name</mat-label>
          <input matInput value="Ingrid" />
          <mat-hint>As it should stand on your badge</mat-hint>
        </mat-form-field>
        <mat-form-field>
          <mat-label>Email address</mat-label>
          <input matInput type="email" [formControl]="invalid" />
          <mat-error>Not a valid email</mat-error>
        </mat-form-field>
        <mat-form-field>
          <mat-label>Ticket</mat-label>
          <input matInput value="Visitor, three days" disabled />
        </mat-form-field>
        <mat-form-field>
          <mat-label>Room</mat-label>
          <mat-select value="aspen">
            <mat-option value="aspen">Aspen</mat-option>
            <mat-option value="main">Main Stage</mat-option>
          </mat-select>
        </mat-form-field>
      </div>
    </mv-sample>
    <mv-sample caption="Chips choose, switches act at once, segments change the view">
      <div class="abreast">
        <mat-chip-listbox aria-label="Topics" multiple>
          <mat-chip-option>Workshops</mat-chip-option>
          <mat-chip-option selected>Night logistics</mat-chip-option>
        </mat-chip-listbox>
        <mat-slide-toggle checked>Show past sessions</mat-slide-toggle>
        <mat-checkbox checked>Remember me</mat-checkbox>
        <mat-button-toggle-group value="day" aria-label="View">
          <mat-button-toggle value="day">Day</mat-button-toggle>
          <mat-button-toggle value="week">Week</mat-button-toggle>
        </mat-button-toggle-group>
      </div>
    </mv-sample>
    <mv-sample caption="Tabs">
      <mat-tab-group>
        <mat-tab label="About"><p class="tab">Three people who keep food cold compare what they try.</p></mat-tab>
        <mat-tab label="Participants"><p class="tab">12 people take part.</p></mat-tab>
      </mat-tab-group>
    </mv-sample>
  `,
  styles: `
    .fields {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(240px, 1fr));
      gap: var(--mv-4) var(--mv-5);
      align-items: start;
    }

    .tab {
      padding-top: var(--mv-4);
    }
  `,
})
export class FieldsSection {
  /**
   * The address stops right after the @ and has no domain, which is what the validator is there to
   * reject. It runs as soon as the control is built, so the status is known before the first
   * rendering.
   */
  protected readonly invalid = new FormControl('ingrid.solheim@', emailValidator);

  /**
   * By default, Material shows an error only if its control is invalid and also touched, or its
   * form was submitted. Without this call the message would stay hidden until somebody had focused
   * the field and left it. The control exists by now, because field initialisers run before the
   * constructor body.
   */
  constructor() {
    this.invalid.markAsTouched();
  }
}
