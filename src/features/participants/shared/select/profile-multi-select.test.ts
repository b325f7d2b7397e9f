/*
 * Runs the multiple selection against a store with canned answers, from the request up to the
 * rendered options and chips. The first test covers who is offered and which search is sent for
 * it, the second how chosen people are marked.
 */
import { TestBed } from '@angular/core/testing';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { orgProfileApi } from '@repositories/org-profile/org-profile.api';
import { ProfileMultiSelectComponent } from './profile-multi-select.component';

/**
 * Anna alone is phony, so she is the one who must get no mark as a registered user.
 */
const people = ['Anna', 'Ben', 'Zoe'].map((firstName) => ({
  ...{ profileId: firstName.toLowerCase(), mtime: 1, firstName },
  isPhony: firstName === 'Anna',
}));

// Each row holds the inputs, the expected search and the names offered. Ben is chosen in every row
// and so is missing from the names. With onlyFrom the profiles are read by id, hence undefined for
// the search.
it.each([
  [{}, { onlySpeakers: false }, ['Anna', 'Zoe']],
  [{ onlySpeakers: true }, { onlySpeakers: true }, ['Anna', 'Zoe']],
  [{ onlyFrom: ['zoe', 'ben', 'gone'] }, undefined, ['Zoe']],
])('offers people of the event who are not chosen: %j', async (inputs, searched, offered) => {
  const sent: object[] = [];
  TestBed.configureTestingModule({
    imports: [MatIconTestingModule],
    providers: [
      provideStoreWith((call, request) => {
        // Reads by id are answered but not recorded. The failing entry stands for an id in
        // onlyFrom whose profile does not exist.
        if (call.url === orgProfileApi.read.url) {
          const answers = [
            ...people.map((model) => [model.profileId, { success: true, model }]),
            ['gone', { success: false, reason: 'NOT_FOUND' }],
          ];
          return { success: true, profileById: Object.fromEntries(answers) };
        }
        sent.push(request);
        return { success: true, profiles: people };
      }),
    ],
  });
  const fixture = TestBed.createComponent(ProfileMultiSelectComponent);
  for (const [name, value] of Object.entries({ orgId: 'org', ...inputs })) fixture.componentRef.setInput(name, value);
  fixture.componentInstance.writeValue(new Set(['ben']));
  document.body.append(fixture.nativeElement);
  await fixture.whenStable();
  (fixture.nativeElement as HTMLElement).querySelector('input')!.dispatchEvent(new Event('focusin', { bubbles: true }));
  // The options are looked up in the whole document, because Material renders them in an overlay
  // outside the component.
  await vi.waitFor(() => expect([...document.querySelectorAll('mat-option')].map((it) => it.textContent.trim())).toEqual(offered));
  expect(sent).toEqual(searched ? [expect.objectContaining({ orgId: 'org', limit: 50, text: '', ...searched })] : []);
});

it('tells those who have an account from those whom the organisers have entered', async () => {
  TestBed.configureTestingModule({
    imports: [MatIconTestingModule],
    providers: [
      provideStoreWith(() => ({
        success: true,
        profileById: Object.fromEntries(people.map((model) => [model.profileId, { success: true, model }])),
      })),
    ],
  });
  const fixture = TestBed.createComponent(ProfileMultiSelectComponent);
  fixture.componentRef.setInput('orgId', 'org');
  fixture.componentInstance.writeValue(new Set(['anna', 'ben']));
  // A chip without a mark gives undefined, as the optional chaining finds no element to take a
  // label from.
  const chips = () =>
    [...(fixture.nativeElement as HTMLElement).querySelectorAll('mat-chip-row')].map((it) => it.querySelector('.mark')?.ariaLabel);
  await vi.waitFor(async () => {
    await fixture.whenStable();
    expect(chips()).toEqual([undefined, 'User has registered']);
  });
});
