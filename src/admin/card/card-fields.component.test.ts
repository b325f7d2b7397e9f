/*
 * Draws one segment of a form with stubbed services and checks that help belongs to the segment,
 * not to the field that declares it.
 */
import { TestBed } from '@angular/core/testing';
import { RecordForm } from '@core/forms/record-form';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { UIRouter } from '@uirouter/angular';
import { NEVER } from 'rxjs';
import { CardFieldsComponent } from './card-fields.component';
import { segmentsOf } from './card-layout';
import { toggle } from './settings-card';

/**
 * A toggle whose visibility is fixed by the test; `group` adds a heading or help.
 */
const field = (label: string, isShown: boolean, group = {}) =>
  toggle<object, object>({ ...group, label, isShown: () => isShown, read: () => true, send: () => ({}) });

it('keeps the help of a segment whose first field does not show', async () => {
  const globals = { current: { name: 'options' }, params: { orgId: 'expo' } };
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith(),
      { provide: HttpApiCallService, useValue: { post: () => NEVER } },
      { provide: UIRouter, useValue: { globals, transitionService: { onSuccess: () => NEVER } } },
    ],
  });
  // The hidden field is the one that carries the heading and the help box, which is the case at
  // stake.
  const highlight = field('Highlight', false, { heading: 'Classification', helpBox: 'TAG_EDITOR' });
  const form = new RecordForm({ highlight, isHidden: field('Hidden', true) }, {});
  const fixture = TestBed.createComponent(CardFieldsComponent);
  fixture.componentRef.setInput('form', form);
  // `segmentsOf` is called within an injection context and returns a function; its first segment
  // holds both fields.
  fixture.componentRef.setInput('group', TestBed.runInInjectionContext(() => segmentsOf(form))()[0]);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  expect([...element.querySelectorAll('mat-slide-toggle')].map((it) => it.textContent.trim())).toEqual(['Hidden']);
  // The help must remain although only the second toggle is drawn.
  expect(element.querySelectorAll('kiv-help-lib-org-admin-help-box')).toHaveLength(1);
});
