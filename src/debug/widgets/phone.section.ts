/*
 * Shows a phone screen framed by its two safe areas, with a field to write in, and a button that
 * tries out the request for the location. The screen is template only. The button calls the
 * permission service, and its answer travels through a signal into the output next to it.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { GeoLocationPermissionRequestService } from '@ui-kit/permissions/geo-location-permission-request.service';
import { SafeAreaComponent } from '@ui-kit/phone/safe-area.component';
import { SampleComponent } from './sample.component';

/**
 * The frame hides what overflows, so that the content and the safe areas are cut off at its
 * rounded corners.
 */
@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, MatButton, SafeAreaComponent, SampleComponent],
  template: `
    <mv-sample
      caption="A screen between its safe areas. “Play a phone” of the debug menu, in the device mode of the browser, shows them and the keyboard"
    >
      <div class="screen">
        <kiv-status-bar-lib-safe-area side="top" />
        <div class="content">
          <h3>Write to Ingrid Solheim</h3>
          <mat-form-field>
            <mat-label>Message</mat-label>
            <input matInput placeholder="Shall we meet at Forum B?" />
          </mat-form-field>
        </div>
        <kiv-status-bar-lib-safe-area side="bottom" />
      </div>
    </mv-sample>
    <mv-sample caption="What a phone says before its map asks for the location">
      <button matButton="outlined" (click)="askForLocation()">Ask for the location</button>
      <output>{{ locationAnswer() }}</output>
    </mv-sample>
  `,
  styles: `
    .screen {
      overflow: hidden;
      max-width: 390px;
      border: 1px solid var(--mv-line);
      border-radius: var(--mv-r-l);
    }

    .content {
      display: grid;
      gap: var(--mv-4);
      padding: var(--mv-4);
    }

    h3 {
      font: var(--mv-title-s);
    }
  `,
})
export class PhoneSection {
  private readonly location = inject(GeoLocationPermissionRequestService);
  /**
   * Empty until the first request has been answered, so the output starts without a text.
   */
  protected readonly locationAnswer = signal('');

  protected async askForLocation(): Promise<void> {
    // The signal is written only after the service has answered, so an earlier answer stays in
    // view while a new request is pending. Any truthy answer reads as "Allowed". Writing to a
    // signal also marks this OnPush component for a check, which a plain field changed after an
    // await would not do.
    this.locationAnswer.set((await this.location.maybeRequestPermission()) ? 'Allowed' : 'Not allowed');
  }
}
