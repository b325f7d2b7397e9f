/*
 * Gathers the ways in which the admin screens offer help, together with the switches that change
 * them. The toggle for beta features calls the feature service, whose change stream feeds
 * hasBoxes, and hasBoxes in turn rebuilds the samples that depend on the flag. One help box gets a
 * failing service, so that the failed state can be seen beside the others. The anchor sample pairs
 * a target in the page with a button that scrolls to it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { FeatureService } from '@core/features/feature.service';
import { HelpBlockComponent } from '@ui-kit/help/help-block.component';
import { HelpBoxComponent } from '@ui-kit/help/help-box.component';
import { HelpBoxService } from '@ui-kit/help/help-box.service';
import { HelpCardComponent } from '@ui-kit/help/help-card.component';
import { HelpTooltipWrapperComponent } from '@ui-kit/help/help-tooltip-wrapper.component';
import { HelpTriggerButtonComponent } from '@ui-kit/help/help-trigger-button.component';
import { OrgAdminHelpAnchorScrollService } from '@ui-kit/help/org-admin-help-anchor-scroll.service';
import { OrgAdminHelpAnchorComponent } from '@ui-kit/help/org-admin-help-anchor.component';
import { OrgAdminHelpBoxComponent } from '@ui-kit/help/org-admin-help-box.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { map, throwError } from 'rxjs';
import { SampleComponent } from './sample.component';

@Component({
  selector: 'mv-failing-help-box',
  imports: [HelpBoxComponent],
  providers: [{ provide: HelpBoxService, useValue: { helpBox: () => throwError(() => new Error('sample')) } }],
  template: '<mv-help-box help="TAG_EDITOR" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class FailingHelpBoxComponent {}

/**
 * The loop over a single value is there to rebuild its content. The value is also the tracking
 * key, so when hasBoxes goes from false to true, Angular drops the old view and creates the help
 * block and the boxes anew. Without it the same instances would live on through the switch, and
 * whatever they read at creation would be out of date.
 */
@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    FailingHelpBoxComponent,
    FormFieldModule,
    HelpBlockComponent,
    HelpCardComponent,
    HelpTooltipWrapperComponent,
    HelpTriggerButtonComponent,
    MatButton,
    OrgAdminHelpAnchorComponent,
    OrgAdminHelpBoxComponent,
    SampleComponent,
    SlideToggleModule,
  ],
  template: `
    <mv-sample caption="The switch for the help of all screens. Help boxes are a beta feature">
      <div class="abreast">
        <kiv-help-lib-help-trigger-button />
        <mat-slide-toggle labelPosition="before" [checked]="hasBoxes()" (change)="features.enableAll($event.checked)"
          >Beta features</mat-slide-toggle
        >
      </div>
    </mv-sample>
    <mv-sample caption="A help card under a heading, and a hint beside a field">
      <h3>Classification tags</h3>
      <kiv-help-lib-help-card class="card" help="TAG_EDITOR" />
      <div class="abreast">
        <mat-form-field>
          <mat-label>Event name</mat-label>
          <input matInput value="Harbour Logistics Days" />
        </mat-form-field>
        <kiv-help-lib-help-tooltip-wrapper>At most 30 characters in each language</kiv-help-lib-help-tooltip-wrapper>
      </div>
    </mv-sample>
    @for (_ of [hasBoxes()]; track _) {
      <mv-sample caption="A help block: while help boxes are off">
        <kiv-help-lib-help-block
          title="Who speaks?"
          hint="Add everybody who is on stage, in the order of their appearance."
          [buttons]="buttons"
          [video]="video"
          (action)="pressed = $event"
        >
          <p>Speakers get an e-mail with a link to their own form, where they add a portrait and a few words about themselves.</p>
        </kiv-help-lib-help-block>
        <p>{{ pressed }}</p>
      </mv-sample>
      <mv-sample caption="Help boxes: with everything, with a serious note, not written yet, and not loaded">
        <div class="boxes">
          <kiv-help-lib-org-admin-help-box help="TAG_EDITOR" />
          <kiv-help-lib-org-admin-help-box help="GENERAL_EVENT_NETWORK_NAME" />
          <kiv-help-lib-org-admin-help-box help="BADGE_EDITOR" />
          <mv-failing-help-box />
        </div>
      </mv-sample>
    }
    <mv-sample caption="A setting to which links lead. Its link shows while the developer switch for anchors is on">
      <kiv-help-lib-org-admin-help-anchor target="OrgAdminActionTarget.ORG_NAME" orgId="expo" />
      <button matButton="outlined" (click)="scroll.scrollTo('OrgAdminActionTarget.ORG_NAME')">Scroll to the setting</button>
    </mv-sample>
  `,
  styles: `
    .card {
      margin: var(--mv-1) 0 var(--mv-4);
    }

    .boxes {
      display: grid;
      gap: var(--mv-4);
    }
  `,
})
export class HelpSection {
  protected readonly features = inject(FeatureService);
  /**
   * The button has to pass exactly the string that the anchor in the template has as its target,
   * since that string is all that links the two.
   */
  protected readonly scroll = inject(OrgAdminHelpAnchorScrollService);
  /**
   * The emission serves only as a signal that something changed; the flag itself is read again
   * from the service. Until the first emission the value is undefined, which leaves the toggle
   * off. This must stay below features, because the initialiser uses it at once.
   */
  protected readonly hasBoxes = toSignal(this.features.flagChange.pipe(map(() => this.features.helpBox.isEnabled)));

  protected readonly buttons = [
    { label: 'Add speaker', iconName: 'kiv-plus', action: 'add' },
    { label: 'Invite by e-mail', action: 'invite' },
  ];
  /**
   * Built from the origin of the current page, so the address is absolute and fits any host that
   * serves the app. It needs the browser's location when the component is created.
   */
  protected readonly video = { url: `${location.origin}/sample/help-video`, width: 16, height: 9 };
  /**
   * What the block last emitted as its action, shown below it. It lives in the section and not in
   * the rebuilt view, so it outlasts a switch of the beta features. A plain field is enough
   * despite OnPush, because the listener in the template marks the view for checking.
   */
  protected pressed = '';
}
