/*
 * Renders the help components together with the real toggle service and checks what becomes
 * visible, where the switch is offered, and that the choice outlives the service instance. A last
 * test covers the anchors, which share one pending scroll request.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { FeatureService } from '@core/features/feature.service';
import { of } from 'rxjs';
import { HelpBlockComponent } from './help-block.component';
import { HelpBoxService } from './help-box.service';
import { HelpCardComponent } from './help-card.component';
import { HelpToggleService } from './help-toggle.service';
import { HelpTriggerButtonComponent } from './help-trigger-button.component';
import { HelpTooltipWrapperComponent } from './help-tooltip-wrapper.component';
import { OrgAdminHelpAnchorScrollService } from './org-admin-help-anchor-scroll.service';
import { OrgAdminHelpAnchorComponent } from './org-admin-help-anchor.component';
import { OrgAdminHelpBoxComponent } from './org-admin-help-box.component';

@Component({
  imports: [HelpBlockComponent, HelpCardComponent, HelpTooltipWrapperComponent, OrgAdminHelpBoxComponent],
  template: `
    <kiv-help-lib-help-card help="BADGE_EDITOR" />
    <kiv-help-lib-help-tooltip-wrapper><em></em></kiv-help-lib-help-tooltip-wrapper>
    <kiv-help-lib-help-block title="A block" />
    <kiv-help-lib-org-admin-help-box help="BADGE_EDITOR" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class ScreenComponent {}

/**
 * Two switches and one optional card: the card stands outside of the dialog, so it counts for the
 * first switch only.
 */
@Component({
  imports: [HelpCardComponent, HelpTriggerButtonComponent],
  template: `
    <kiv-help-lib-help-trigger-button />
    @if (hasHelp()) {
      <kiv-help-lib-help-card help="BADGE_EDITOR" />
    }
    <div role="dialog"><kiv-help-lib-help-trigger-button /></div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class PageWithDialogComponent {
  readonly hasHelp = signal(false);
}

describe('the help of a screen', () => {
  // The cases above leave help switched on. A stored choice would make the next one start with
  // visible help.
  afterEach(() => localStorage.clear());

  it.each([
    { hasBoxes: false, shown: ['help-card', 'help-tooltip-wrapper', 'help-block'] },
    { hasBoxes: true, shown: ['help-card', 'help-tooltip-wrapper', 'org-admin-help-box'] },
  ])('shows $shown while it is on, with help boxes: $hasBoxes', async ({ hasBoxes, shown }) => {
    // Answers at once that there is no entry; the test needs only the number of calls.
    const helpBox = vi.fn(() => of(undefined));
    TestBed.configureTestingModule({ imports: [MatIconTestingModule], providers: [{ provide: HelpBoxService, useValue: { helpBox } }] });
    // Has to precede the creation of the screen: the help box component reads the feature in its
    // constructor.
    TestBed.inject(FeatureService).enableAll(hasBoxes);
    const help = TestBed.inject(HelpToggleService);
    const fixture = TestBed.createComponent(ScreenComponent);
    const visible = async () => {
      await fixture.whenStable();
      const parts: Element[] = [...fixture.nativeElement.children];
      // Hidden help leaves its host in place with no child elements, so hosts that have some are
      // the visible ones.
      return parts.filter(({ children }) => children.length).map(({ localName }) => localName.replace('kiv-help-lib-', ''));
    };

    expect(await visible()).toEqual([]);
    help.toggle(true);
    expect(await visible()).toEqual(shown);
    expect(fixture.nativeElement.textContent).toContain('“Press” or “Jury”');
    help.toggle(false);
    expect(await visible()).toEqual([]);
    help.toggle(true);
    // The second request is made only when the box is rendered again, so wait for that before
    // counting.
    await visible();
    // Switching help off destroys the box, so each of the two times it is switched on asks anew.
    // Without the feature nothing is asked.
    expect(helpBox).toHaveBeenCalledTimes(hasBoxes ? 2 : 0);
  });

  it('can be switched on only where there is some', async () => {
    const fixture = TestBed.createComponent(PageWithDialogComponent);
    const switches = async (hasHelp: boolean) => {
      fixture.componentInstance.hasHelp.set(hasHelp);
      await fixture.whenStable();
      const buttons: Element[] = [...fixture.nativeElement.querySelectorAll('kiv-help-lib-help-trigger-button')];
      return buttons.map((it) => it.children.length);
    };
    // Each pair holds the child counts of the page's switch and the dialog's. With the card on the
    // page it is [1, 0]: the dialog has no help of its own.
    expect([await switches(false), await switches(true), await switches(false)]).toEqual([
      [0, 0],
      [1, 0],
      [0, 0],
    ]);
  });

  it('stays on for the next visit', () => {
    TestBed.inject(HelpToggleService).toggle(true);
    // Discards the service, so the next `inject` builds a new one that has to read the stored
    // choice.
    TestBed.resetTestingModule();
    const seen = vi.fn();
    TestBed.inject(HelpToggleService).isShown.subscribe(seen);
    // Exactly one value, and no false before it: the stored choice is read before anyone can
    // subscribe.
    expect(seen.mock.calls).toEqual([[true]]);
  });
});

it('scrolls once to the setting that a link asked for, as soon as it is there', async () => {
  const scrolled: string[] = [];
  // Records the id of the host instead of scrolling; `show` sets that id to the name of the
  // setting.
  Element.prototype.scrollIntoView = function () {
    scrolled.push(this.id);
  };
  const show = async (name: 'ORG_NAME' | 'NETWORK_LOGO') => {
    const fixture = TestBed.createComponent(OrgAdminHelpAnchorComponent);
    fixture.nativeElement.id = name;
    fixture.componentRef.setInput('target', `OrgAdminActionTarget.${name}`);
    fixture.componentRef.setInput('orgId', '42');
    await fixture.whenStable();
  };

  TestBed.inject(OrgAdminHelpAnchorScrollService).scrollTo('OrgAdminActionTarget.ORG_NAME');
  // An anchor with another target neither scrolls nor uses up the request.
  await show('NETWORK_LOGO');
  expect(scrolled).toEqual([]);
  await show('ORG_NAME');
  // The first matching anchor has cleared the request, so the second finds none and the list keeps
  // one name.
  await show('ORG_NAME');
  expect(scrolled).toEqual(['ORG_NAME']);
});
