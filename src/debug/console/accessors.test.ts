/*
 * Covers the console's two global objects, from the first failing read to the loaded commands, and
 * the memory of opened forms on which some commands rely.
 */
import { ChangeDetectionStrategy, Component, Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { OrgVendorId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { defineAccessors } from './accessors';
import { OpenedRecords } from './opened-records';

@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class FormComponent {}

const page = window as unknown as Readonly<Record<'mv' | 'data', Readonly<Record<string, unknown>>>>;

it('loads the commands when one is read, and keeps them', async () => {
  TestBed.configureTestingModule({ providers: [{ provide: LoginService, useValue: { isAdmin: () => false } }] });
  const finished = vi.spyOn(console, 'debug');
  // Has to hold before the accessors exist, as the loaded properties can no longer be deleted from
  // the window.
  expect('mv' in window).toBe(false);
  const injector = TestBed.inject(Injector);
  defineAccessors(injector);
  // This read starts the import; the next one finds it under way and only throws.
  expect(() => page.mv).toThrow('loading mv, retry your command');
  expect(() => page.data).toThrow('loading data, retry your command');
  // `data` is defined last, so its message means that both are in place.
  await vi.waitFor(() => expect(finished).toHaveBeenCalledWith('finished loading', 'data'));
  expect(finished.mock.calls.filter(([text]) => text === 'finished loading')).toHaveLength(2);
  expect(Object.keys(page.mv)).toEqual(['injector']);
  expect(page.mv['loginService']).toBe(injector.get(LoginService));
  for (const name of ['mv', 'data']) expect(() => Object.defineProperty(window, name, { value: 1 })).toThrow(TypeError);
});

it('remembers the record of each kind whose form was opened last', () => {
  const opened = TestBed.inject(OpenedRecords);
  const open = (data: object) => TestBed.inject(DialogService).open(FormComponent, { data });
  expect(() => opened.orgVendorId).toThrow('no overlay orgVendorId stored');
  expect(() => opened.agencyOrgId).toThrow('no overlay agencyId stored');
  const quayline = OrgVendorId.make('expo', 'quayline');
  open({ orgId: 'expo', orgVendorId: quayline });
  // A missing id does not erase an earlier one: the organisation becomes `fair`, while `quayline`
  // stays.
  open({ orgId: 'fair', orgVendorId: undefined });
  expect([opened.orgId, opened.orgVendorId]).toEqual(['fair', quayline]);
  // An agency without an `agencyOrgId` clears the organisation, so `fair` is gone and the last
  // read fails on `orgId`.
  open({ agencyId: 'townway' });
  expect(opened.agencyId).toBe('townway');
  expect(() => opened.agencyOrgId).toThrow('no overlay orgId stored');
});
