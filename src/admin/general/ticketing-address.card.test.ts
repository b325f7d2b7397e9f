import { TestBed } from '@angular/core/testing';
import { TranslatedText } from '@core/locale/translated-text.api';
import { OrgTextService } from '@repositories/org-text/org-text.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { of } from 'rxjs';
import { areAddresses, ticketingAddressCard } from './ticketing-address.card';

describe('the card with the ticketing address', () => {
  it.each([
    ['the address alone', { event: { ticket: {} } }, ['event'], 'SUCCESS'],
    ['the texts alone', { texts: { registerHelp: {} } }, ['texts'], 'ERROR'],
    ['both, and fails if one of them does', { event: { ticket: {} }, texts: { registerHelp: {} } }, ['event', 'texts'], 'ERROR'],
  ])('saves %s', (_, changes, expected, status) => {
    const sent: string[] = [];
    const answer = (name: string, end: string) => ({ update: () => of({ status: 'LOADING' }, { status: end, sent: sent.push(name) }) });
    TestBed.configureTestingModule({
      providers: [
        { provide: OrganizationService, useValue: answer('event', 'SUCCESS') },
        { provide: OrgTextService, useValue: answer('texts', 'ERROR') },
      ],
    });
    const save = TestBed.runInInjectionContext(ticketingAddressCard.save!);
    const ends: unknown[] = [];
    save('expo', changes, {}).subscribe((end) => ends.push(end));
    expect(sent).toEqual(expected);
    expect(ends).toMatchObject([{ status }]);
  });

  it.each([
    [{ EN_US: 'https://tickets.test/en', DE_DE: 'tickets.test' }, true],
    [{}, true],
    [{ EN_US: 'https://tickets.test', DE_DE: 'javascript:alert(1)' }, false],
    [{ EN_US: 'mailto:tickets@sample.test' }, false],
    [{ EN_US: 'ask at the desk' }, false],
  ])('takes %o for addresses of web pages: %s', (texts, expected) => {
    expect(areAddresses(TranslatedText.fromJson(texts))).toBe(expected);
  });
});
