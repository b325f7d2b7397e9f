/*
 * Gives a setting a place to scroll to and, if a debug switch is on, a button that copies its
 * link. `OrgAdminHelpAnchorScrollService` holds at most one wanted target; the anchor whose own
 * target matches scrolls into view after rendering and clears it. The request may come before or
 * after the anchor is created.
 */
import { MediaMatcher } from '@angular/cdk/layout';
import { afterRenderEffect, ChangeDetectionStrategy, Component, computed, ElementRef, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { DebugSwitches } from '@core/config/debug-switches';
import { ExternalLinkService } from '@core/links/external-link.service';
import { ClipboardService } from '../clipboard/clipboard.service';
import { OrgAdminActionTarget } from './org-admin-action-target.api';
import { OrgAdminHelpAnchorScrollService } from './org-admin-help-anchor-scroll.service';

/**
 * Marks a setting as a link target: `<… target="OrgAdminActionTarget.ORG_NAME" [orgId]="orgId" />`.
 * Shows the link to developers only.
 */
@Component({
  selector: 'kiv-help-lib-org-admin-help-anchor',
  imports: [MatButton, MatIcon],
  template: `
    @if (isLinkShown()) {
      <button matButton type="button" (click)="clipboard.copyLink(link())"><mat-icon svgIcon="kiv-link" />{{ link() }}</button>
    }
  `,
  styles: `
    :host {
      display: block;
      scroll-margin-top: var(--mv-8);
    }

    /* Adds no gap to the layout, but can be scrolled to. */
    :host:empty {
      position: absolute;
    }

    button {
      height: auto;
      min-height: 36px;
      text-align: start;
      white-space: normal;
      overflow-wrap: anywhere;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrgAdminHelpAnchorComponent {
  readonly target = input.required<OrgAdminActionTarget>();
  readonly orgId = input.required<string>();

  private readonly scroll = inject(OrgAdminHelpAnchorScrollService);
  private readonly links = inject(ExternalLinkService);

  protected readonly clipboard = inject(ClipboardService);
  protected readonly isLinkShown = toSignal(inject(DebugSwitches).linkAnchor);
  /**
   * Empty if the link service has no address for the path.
   */
  protected readonly link = computed(
    () => this.links.addressOf(`/go/help/${this.orgId()}/admin/${OrgAdminActionTarget.getName(this.target())}`) ?? '',
  );

  constructor() {
    // Both are injected here because the effect's callback runs later, outside of the injection
    // context.
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const media = inject(MediaMatcher);
    // The subject replays its latest value, so an anchor created after `scrollTo` still learns of
    // the request.
    const wanted = toSignal(this.scroll.orgAdminActionTarget);
    // Runs after rendering, when the element has its place in the layout, and again whenever the
    // wanted target or the anchor's own changes.
    afterRenderEffect(() => {
      if (wanted() !== this.target()) return;
      element.scrollIntoView({ behavior: media.matchMedia('(prefers-reduced-motion)').matches ? 'instant' : 'smooth' });
      // Without this, an anchor rendered later for the same target would scroll again. The effect
      // then reruns and stops at the check above.
      this.scroll.reset();
    });
  }
}
