/*
 * Puts event texts into a test store and checks what comes out: the line that leads to the terms,
 * and whether our logo shows. The first test hands JSON straight to the service, the second lets
 * the service read it from a faked answer.
 */
import { TestBed } from '@angular/core/testing';
import { filter, firstValueFrom, Subject } from 'rxjs';
import { provideDeployment } from '@core/config/deployment.testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { OrgTextService } from './org-text.service';
import { type TermsAndConditionsViewModel, TermsAndConditionsViewModelService } from './terms-and-conditions.view-model';

describe('the line that leads to the terms of an event', () => {
  it.each([
    {
      json: { termsAndConditions: ' https://expo.test/terms ' },
      expected: { isEmpty: false, termsAndConditions: ' https://expo.test/terms ' },
    },
    { json: { termsAndConditions: '   ', privacyPolicy: '/privacy' }, expected: { isEmpty: false, termsAndConditions: undefined } },
    { json: { termsAndConditions: '   ', privacyPolicy: null }, expected: { isEmpty: true, label: '' } },
  ])('shows what there is of $json', ({ json, expected }) => {
    TestBed.configureTestingModule({ providers: provideStoreWith() });
    const orgId = new Subject<string | undefined>();
    const views: TermsAndConditionsViewModel[] = [];
    // Has to come before the first id, as a Subject doesn't repeat past values to late
    // subscribers.
    orgId.pipe(TestBed.inject(TermsAndConditionsViewModelService).view).subscribe((view) => views.push(view));
    // Without an id the empty line must come at once, which the check of views[0] relies on.
    orgId.next(undefined);
    orgId.next('expo');
    // Comes after the view has turned to 'expo', so the last view proves that the line follows a
    // later change in the store.
    TestBed.inject(OrgTextService).put('', [{ orgId: 'expo', mtime: 1, ...json }], {});
    expect(views[0]).toEqual({ isEmpty: true, label: '' });
    expect(views.at(-1)).toMatchObject(expected);
  });
});

it('hides our logo for the events that the deployment names, once their texts are read', async () => {
  const read = (orgId: string) => ({ success: true, model: { orgId, mtime: 1 } });
  // The read of gone fails. Although the deployment names it, its logo is expected to show, hence
  // the true in third place.
  const orgTextById = { expo: read('expo'), summit: read('summit'), gone: { success: false, reason: 'NOT_FOUND' } };
  TestBed.configureTestingModule({
    providers: [provideStoreWith(() => ({ success: true, orgTextById })), provideDeployment({ logoHiddenOrgIds: ['summit', 'gone'] })],
  });
  const texts = TestBed.inject(OrgTextService).orgTextModelArray(['expo', 'summit', 'gone'], true);
  // Skips emissions in which one of the three models is still undefined.
  const all = await firstValueFrom(texts.pipe(filter((it) => it.every(Boolean))));
  expect(all.map((it) => it?.registerShowMivoraLogo)).toEqual([true, false, true]);
});
