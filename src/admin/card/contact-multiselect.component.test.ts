/*
 * Tests the contact multiselect as the control of a small form, with a store that answers requests
 * by their URL. Each test first calls open(), which sets up the module, the chosen ids and the
 * handles for typing, focusing and reading the page. The tests then act through DOM events and
 * wait with vi.waitFor, since options and chips appear asynchronously. They cover who is offered
 * and in what order, how chosen people get their names, and adding somebody by e-mail address.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { contactApi, orgContactApi } from '@repositories/contact/contact.api';
import { searchApi } from '@repositories/search/search.api';
import { UIRouter } from '@uirouter/angular';
import { ContactMultiselectComponent } from './contact-multiselect.component';

/**
 * Twenty contacts, A to T: more than the 15 options that are shown at once, so that the cut can be
 * seen.
 */
const people = Array.from({ length: 20 }, (_, i) => {
  const letter = String.fromCharCode(65 + i);
  return { accountId: letter, firstName: letter, lastName: 'Sample', email: `${letter}@mail.test`, isOwn: true };
});
const agnes = { accountId: 'agnes', firstName: 'Agnes', lastName: 'Thorvald' };

const olga = { accountId: 'olga', firstName: 'Olga', lastName: 'Sternfeld', email: 'olga@mail.test' };
const zora = { profileId: 'zora', accountId: 'zora', firstName: 'Zora', lastName: 'Mailer' };
/**
 * Without an accountId there is nothing to put into the control, so this person must not be
 * offered although the search returns it.
 */
const guest = { profileId: 'guest', firstName: 'Guest without an account', isPhony: true };

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ContactMultiselectComponent, ReactiveFormsModule],
  template: `<form-contact-multiselect label="Organisers" [formControl]="control" />`,
})
class FormComponent {
  readonly control = new FormControl<readonly string[]>([], { nonNullable: true });
}

function open(chosen: readonly string[]) {
  // Read at each request, so a test can switch between refusal and success after open() has
  // returned.
  const answers = { isRefusing: false };
  TestBed.configureTestingModule({
    imports: [MatIconTestingModule],
    providers: [
      provideStoreWith(({ url }, request) => {
        if (url === contactApi.list.url) return { success: true, contacts: people, more: false };
        if (url === searchApi.profiles.url || url === searchApi.profilesV1.url) {
          // A text with an @ finds no profiles, so whoever is offered for an address comes from
          // the contacts.
          const isName = !(request as { readonly text: string }).text.includes('@');
          return { success: true, profiles: isName ? [guest, zora] : [], more: false };
        }
        if (url === contactApi.manage.url)
          return answers.isRefusing
            ? { success: false, reason: contactApi.manage.reasonEnum.BAD_REQUEST }
            : { success: true, add: ['agnes'], remove: [] };
        // Agnes is found only through the event; the user's own contacts answer NOT_FOUND. Her
        // name on a chip shows that the event was asked, too.
        const contactById = {
          agnes: url === orgContactApi.read.url ? { success: true, model: agnes } : { success: false, reason: 'NOT_FOUND' },
          olga: { success: true, model: olga },
        };
        return { success: true, contactById };
      }),
      { provide: LoginService, useValue: { accountId: () => 'olga', isLoggedIn: () => false } },
      { provide: UIRouter, useValue: { globals: { current: {}, params: { orgId: 'expo' } }, transitionService: {} } },
    ],
  });
  const fixture = TestBed.createComponent(FormComponent);
  const { control } = fixture.componentInstance;
  control.setValue(chosen);
  fixture.detectChanges();
  const element = fixture.nativeElement as HTMLElement;
  document.body.append(element);
  const field = element.querySelector('input')!;
  return {
    ...{ answers, control, element, field, fixture },
    // Searched in the whole document, as Angular Material draws options in an overlay outside the
    // component's element.
    options: () => [...document.querySelectorAll('mat-option')].map((it) => it.textContent.trim()),
    names: () => [...element.querySelectorAll('mat-chip-row')].map((it) => it.textContent.trim()),
    focus: () => field.dispatchEvent(new Event('focusin', { bubbles: true })),
    type: (text: string) => {
      field.value = text;
      field.dispatchEvent(new Event('input'));
    },
    // Angular Material looks at keyCode; with key alone, the active option would not be chosen.
    enter: () => field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', keyCode: 13 })),
  };
}

it('offers the first 15 contacts who are not chosen, then people of the event, and names organisers who are no contacts', async () => {
  const { fixture, focus, names, options, type } = open(['agnes', 'B']);
  await fixture.whenStable();
  focus();
  // B is chosen already, which leaves 19 of the 20 contacts. The first 15 of them are A and C to
  // P.
  await vi.waitFor(() =>
    expect(
      options()
        .map((it) => it.split(' ')[0])
        .join(''),
    ).toBe('ACDEFGHIJKLMNOP'),
  );
  await vi.waitFor(() => expect(names()).toEqual(['Agnes Thorvald', 'B Sample']));
  type('zora');
  await vi.waitFor(() => expect(options()).toEqual(['Zora Mailer']));
  type('mail'); // part of everybody's address
  // All 20 contacts match by address, but Zora by her last name. She comes from the event's
  // search, so she would be cut off if names did not go first.
  await vi.waitFor(() => expect(options().slice(0, 2)).toEqual(['Zora Mailer', 'A Sample']));
  await vi.waitFor(() => expect(document.querySelector('.mat-mdc-option-active')?.textContent.trim()).toBe('Zora Mailer'));
  type('t@mail');
  await vi.waitFor(() => expect(options()).toEqual(['T Sample']));
});

it('offers the user, who is in no address book', async () => {
  const { fixture, focus, options, type } = open([]);
  await fixture.whenStable();
  focus();
  for (const text of ['sternf', 'olga@mail.test']) {
    type(text);
    await vi.waitFor(() => expect(options()[0]).toBe('Olga Sternfeld'));
  }
});

it('adds somebody by e-mail address with the Enter key, and keeps the address when that is refused', async () => {
  const { answers, control, element, enter, field, fixture, focus, names, options, type } = open(['B']);
  await fixture.whenStable();
  const add = async () => {
    focus();
    await fixture.whenStable();
    // Enter takes the active option, so it must be there before the key is pressed.
    await vi.waitFor(() => expect(document.querySelector('.mat-mdc-option-active')?.textContent.trim()).toBe('Add agnes@mail.test'));
    enter();
  };
  answers.isRefusing = true;
  type('agnes@mail.test');
  await add();
  await vi.waitFor(() => expect(element.querySelector('[role=alert]')?.textContent).toContain('cannot be added'));
  // The refused address stays in the field, the control is invalid, and its value is still the one
  // before.
  expect([field.value, control.valid, control.value]).toEqual(['agnes@mail.test', false, ['B']]);

  answers.isRefusing = false;
  await add();
  await vi.waitFor(() => expect(names()).toEqual(['B Sample', 'Agnes Thorvald']));
  expect([field.value, control.valid, control.value]).toEqual(['', true, ['B', 'agnes']]);
  expect(options()).not.toContain('Add agnes@mail.test');
});
