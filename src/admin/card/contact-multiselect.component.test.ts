import { TestBed } from '@angular/core/testing';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { contactApi, orgContactApi } from '@repositories/contact/contact.api';
import { UIRouter } from '@uirouter/angular';
import { ContactMultiselectComponent } from './contact-multiselect.component';

const people = Array.from({ length: 20 }, (_, i) => {
  const letter = String.fromCharCode(65 + i);
  return { accountId: letter, firstName: letter, lastName: 'Sample', email: `${letter}@mail.test`, isOwn: true };
});
const agnes = { accountId: 'agnes', firstName: 'Agnes', lastName: 'Thorvald' };

it('offers the first 15 contacts who are not chosen, and names organisers who are no contacts', async () => {
  TestBed.configureTestingModule({
    imports: [MatIconTestingModule],
    providers: [
      provideStoreWith(({ url }) => {
        if (url === contactApi.list.url) return { success: true, contacts: people, more: false };
        const contactById = {
          agnes: url === orgContactApi.read.url ? { success: true, model: agnes } : { success: false, reason: 'NOT_FOUND' },
        };
        return { success: true, contactById };
      }),
      { provide: UIRouter, useValue: { globals: { current: {}, params: { orgId: 'expo' } }, transitionService: {} } },
    ],
  });
  const fixture = TestBed.createComponent(ContactMultiselectComponent);
  fixture.componentRef.setInput('label', 'Organisers');
  fixture.componentInstance.writeValue(['agnes', 'B']);
  const element = fixture.nativeElement as HTMLElement;
  document.body.append(element);
  await fixture.whenStable();
  const field = element.querySelector('input')!;
  const options = () => [...document.querySelectorAll('mat-option')].map((it) => it.textContent.trim().split(' ')[0]);

  field.dispatchEvent(new Event('focusin', { bubbles: true }));
  await vi.waitFor(() => expect(options().join('')).toBe('ACDEFGHIJKLMNOP'));
  const chosen = () => [...element.querySelectorAll('mat-chip-row')].map((it) => it.textContent.trim());
  await vi.waitFor(() => expect(chosen()).toEqual(['Agnes Thorvald', 'B Sample']));
  field.value = 't@mail';
  field.dispatchEvent(new Event('input'));
  await vi.waitFor(() => expect(options()).toEqual(['T']));
});
