/*
 * Tests the settings card through the screen: a fixture is opened, switches and buttons are
 * pressed, and what it shows is compared. The backend is a fake `post` that answers reads at once
 * from `stored` or `refusal`, while updates wait in `updates` until the test answers them. That
 * lets a test act between a request and its reply. Changing `stored` and then reloading plays the
 * part of another user, as the store and the organisation service are not faked here.
 */
import { askAboutTexts } from '@core/forms/others-texts';
import { TestBed } from '@angular/core/testing';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { typedFields } from '@core/leaving/typed-text';
import type { Call } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { type OrganizationJson, organizationApi } from '@repositories/organization/organization.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import { UIRouter } from '@uirouter/angular';
import { filter, firstValueFrom, NEVER, of, Subject } from 'rxjs';
import { lossOf } from './loss-of';
import { settingsCard, type SettingsCard, textField, toggle, translatedField } from './settings-card';
import { SettingsCardComponent } from './settings-card.component';

/**
 * Two fields send into the same `products` object, so a save of both shows whether their parts are
 * merged instead of one replacing the other.
 */
const products = settingsCard({
  title: 'Products',
  fields: {
    isEnabled: toggle({
      label: 'Show products',
      read: (event) => event.products.isEnabled,
      send: (isEnabled) => ({ products: { isEnabled } }),
    }),
    tab: translatedField({
      label: 'Tab',
      required: true,
      read: (event) => event.products.tabSource,
      send: (tab) => ({ products: { tab } }),
    }),
    isMatchesEnabled: toggle({
      label: 'Meet',
      read: (event) => event.isMatchesEnabled,
      send: (isMatchesEnabled) => ({ isMatchesEnabled }),
    }),
    contact: textField({
      label: 'Contact',
      required: true,
      // Depends on the values in the form, not on those stored, so pressing "Meet" shows the field
      // before anything is saved.
      isShown: ({ isMatchesEnabled }) => !!isMatchesEnabled,
      // The event in `stored` has no time zone, so this required field starts empty. Once it
      // shows, it makes the form invalid.
      read: (event) => event.timezone,
      send: (timezone) => ({ timezone }),
    }),
  },
});

/** Whoever switches it off ends something for 12 people. */
const meetings = settingsCard({
  title: 'Meetings',
  fields: {
    isSpotEnabled: toggle({ label: 'Tables', read: (event) => event.isSpotEnabled, send: (isSpotEnabled) => ({ isSpotEnabled }) }),
    isMatchesEnabled: toggle({
      label: 'Meet',
      read: (event) => event.isMatchesEnabled,
      send: (isMatchesEnabled) => ({ isMatchesEnabled }),
    }),
  },
  // An empty string stands for no loss, and then nothing is asked. With the switch going off, the
  // count of 12 and the field's label give "Tables: 12", which the dialog has to contain.
  losses:
    () =>
    ({ isOff, labelOf }) => [isOff('isSpotEnabled') ? lossOf(12, (count) => `${labelOf('isSpotEnabled')}: ${count}`) : ''],
});

describe('a settings card', () => {
  // What the fake backend holds. `post` looks it up at the time of the call, so a new object
  // assigned here is what the next read returns.
  let stored: OrganizationJson;
  // While this is set, reads fail with it as their reason. Updates are not affected; a test
  // refuses those through `answer`.
  let refusal: string | undefined;
  // The updates in the order in which they were sent, so `updates[0]` belongs to the first save.
  let updates: { readonly request: object; readonly answer: (reply: object) => void }[];

  beforeEach(() => {
    Element.prototype.scrollIntoView = vi.fn(); // missing in jsdom
    stored = {
      orgId: 'expo',
      mtime: 1,
      nameSource: {},
      locales: ['EN_US'],
      isMatchesEnabled: false,
      products: { isEnabled: false, tabSource: { EN_US: 'Products', DE_DE: 'Produkte' } },
    };
    refusal = undefined;
    updates = [];
    const post = (call: Call<object, object>, request: object) => {
      // Whatever is not an update is treated as a read of the event.
      if (call.url !== organizationApi.update.url)
        return of({
          success: true,
          organizationById: { expo: refusal ? { success: false, reason: refusal } : { success: true, model: stored } },
        });
      const reply = new Subject<object>();
      updates.push({
        request,
        // Completes after one reply, as an HTTP request does.
        answer: (it) => {
          reply.next(it);
          reply.complete();
        },
      });
      return reply;
    };
    // The `orgId` has to be the key under which `post` returns the event.
    const globals = { current: { name: 'options' }, params: { orgId: 'expo' } };
    TestBed.configureTestingModule({
      imports: [MatIconTestingModule],
      providers: [
        provideStoreWith(),
        { provide: HttpApiCallService, useValue: { post } },
        { provide: UIRouter, useValue: { globals, transitionService: { onSuccess: () => NEVER } } },
      ],
    });
  });

  async function open(card: SettingsCard = products) {
    const fixture = TestBed.createComponent(SettingsCardComponent);
    fixture.componentRef.setInput('card', card);
    const element = fixture.nativeElement as HTMLElement;
    // The type hides that nothing may be found. Callers that expect this use `?.` on the result.
    const find = (selector: string, text = '') =>
      [...element.querySelectorAll<HTMLElement>(selector)].find((it) => it.textContent.includes(text))!;
    // A refused read leads to the load error and not to a form, so either of them ends the wait.
    await vi.waitFor(() => expect(find('form, mv-load-error')).toBeTruthy());
    return {
      // A switch with this text goes before a button. The click has to land on the button inside
      // the switch.
      press: async (text: string) => {
        const toggle = find('mat-slide-toggle', text);
        (toggle?.querySelector('button') ?? find('button', text)).click();
        await fixture.whenStable();
      },
      type: async (text: string) => {
        const field = element.querySelector<HTMLInputElement>('kiv-i18n-lib-translated-text-input input')!;
        // Setting the value from code fires no event, so the form learns of it through the one
        // dispatched next.
        field.value = text;
        field.dispatchEvent(new Event('input'));
        await fixture.whenStable();
      },
      /** The values on the screen, which buttons can be pressed, and what the card says. */
      shown: async () => {
        await fixture.whenStable();
        // Disabled buttons of the card stay focusable and carry `aria-disabled`, which is why that
        // attribute tells which can be pressed.
        return {
          switches: [...element.querySelectorAll('mat-slide-toggle button')].map((it) => it.getAttribute('aria-checked') === 'true'),
          texts: [...element.querySelectorAll('input')].map(({ value }) => value),
          buttons: [...element.querySelectorAll('form-grid-save-cancel-buttons button:not([aria-disabled=true])')].map((it) =>
            it.textContent.trim(),
          ),
          says: [...element.querySelectorAll('[role=status]')].map((it) => it.textContent.trim()).join(''),
          error: find('[role=alert]')?.textContent,
          fault: find('mat-error')?.textContent,
          asksBeforeLoss: typedFields(element).length > 0,
        };
      },
    };
  }

  it('sends what has changed, also within nested settings, and can be saved only then', async () => {
    const card = await open();
    const unchanged = { switches: [false, false], texts: ['Products'], buttons: [], says: '', asksBeforeLoss: false };
    expect(await card.shown()).toMatchObject(unchanged);
    await card.press('Show products');
    expect(await card.shown()).toMatchObject({ buttons: ['Cancel', 'Save'], says: 'Not saved yet', asksBeforeLoss: true });
    // Going back to the stored values by hand counts as no change: the switch is on and off again,
    // and the text is "Products" once more.
    await card.press('Show products');
    await card.type('Goods');
    await card.type('Products');
    expect(await card.shown()).toMatchObject(unchanged);

    // A blank does not fill a required field. Save can still be pressed, but it sends nothing,
    // names the fault and moves the focus to the input.
    await card.type(' ');
    await card.press('Save');
    expect(await card.shown()).toMatchObject({ buttons: ['Cancel', 'Save'], says: 'Not saved yet', fault: 'Please fill in this field' });
    expect([updates, document.activeElement?.localName]).toEqual([[], 'input']);
    await card.press('Cancel');
    expect(await card.shown()).toMatchObject(unchanged);

    await card.type('Goods');
    await card.press('Save');
    // The first save is still unanswered, so this press must not send a second request. The switch
    // pressed next comes too late for the request and stays unsaved.
    await card.press('Save');
    await card.press('Show products');
    expect(updates.map(({ request }) => request)).toEqual([{ orgId: 'expo', products: { tab: { EN_US: 'Goods', DE_DE: 'Produkte' } } }]);
    // The backend may store something else than was sent. What has been changed meanwhile stays.
    stored = { ...stored, mtime: 2, products: { isEnabled: false, tabSource: { EN_US: 'Our goods', DE_DE: 'Produkte' } } };
    // The saved text gives way to what the backend stored, "Our goods", while the switch keeps its
    // unsaved state.
    updates[0]!.answer({ success: true, org: stored });
    expect(await card.shown()).toMatchObject({ switches: [true, false], texts: ['Our goods'], says: 'Not saved yet' });
    // Takes the switch back to its stored state, off, so that the next press turns it on and both
    // fields have changed.
    await card.press('Cancel');
    await card.press('Show products');
    await card.type('Goods');
    await card.press('Save');
    expect(updates[1]!.request).toEqual({ orgId: 'expo', products: { isEnabled: true, tab: { EN_US: 'Goods', DE_DE: 'Produkte' } } });
    updates[1]!.answer({ success: true, org: { ...stored, mtime: 3, products: { isEnabled: true, tabSource: { EN_US: 'Goods' } } } });
    expect(await card.shown()).toMatchObject({
      switches: [true, false],
      texts: ['Goods'],
      buttons: [],
      says: 'Saved',
      asksBeforeLoss: false,
    });
  });

  it('says what others lose, and saves only what the user still wants', async () => {
    // The switch has to be on in the stored event, since a loss arises when it goes off.
    stored = { ...stored, isSpotEnabled: true };
    const card = await open(meetings);
    const answer = async (text: string) => {
      // Looks inside the dialog, because the card has buttons named "Cancel" and "Save" too.
      const question = await vi.waitFor(() => document.querySelector<HTMLElement>('mat-dialog-container')!.querySelector('form')!);
      expect(question.textContent).toContain('Tables: 12');
      [...question.querySelectorAll('button')].find((it) => it.textContent.trim() === text)!.click();
      await vi.waitFor(() => expect(document.querySelector('mat-dialog-container')).toBeNull());
    };
    await card.press('Tables');
    // Not awaited, so that the test can go on to answer the dialog on which the save depends.
    void card.press('Save');
    await answer('Cancel');
    expect(await card.shown()).toMatchObject({ switches: [false, false], says: 'Not saved yet', error: 'Nothing has been saved yet.' });
    expect(updates).toEqual([]);
    // Back to the stored value, so the message has no more cause. Switching off again must not
    // bring it back.
    await card.press('Tables');
    expect(await card.shown()).toMatchObject({ says: '', error: undefined });
    await card.press('Tables');
    expect(await card.shown()).toMatchObject({ says: 'Not saved yet', error: undefined });
    void card.press('Save');
    await vi.waitFor(() => expect(document.querySelector('mat-dialog-container')).not.toBeNull());
    void card.press('Meet'); // nobody was asked about that
    await answer('Save');
    // The request holds what the question was about. "Meet", pressed while the dialog was open,
    // stays in the form as an unsaved change.
    await vi.waitFor(() => expect(updates.map(({ request }) => request)).toEqual([{ orgId: 'expo', isSpotEnabled: false }]));
    updates[0]!.answer({ success: true, org: { ...stored, mtime: 2, isSpotEnabled: false } });
    expect(await card.shown()).toMatchObject({ switches: [false, true], says: 'Not saved yet' });
    // The stored value is now off, so this press turns the switch on, `isOff` is false, and the
    // update goes out without a dialog.
    await card.press('Tables');
    await card.press('Save'); // nobody loses anything
    await vi.waitFor(() => expect(updates).toHaveLength(2));
  });

  it.each([
    ['FORBIDDEN', 'You do not have permission to change this. Please ask another organiser.'],
    ['NOT_FOUND', 'This no longer exists. Somebody else may have deleted it.'],
    ['BUSY', 'This could not be loaded.'],
  ])('says why there is nothing to edit, and reads it again when asked to: %s', async (reason, error) => {
    refusal = reason;
    const card = await open();
    expect(await card.shown()).toMatchObject({ switches: [], buttons: [], error });
    // Has to come before the press, as the fake decides by this value how it answers the new read.
    refusal = undefined;
    await card.press('Try again');
    await vi.waitFor(async () => expect(await card.shown()).toMatchObject({ texts: ['Products'], error: undefined }));
  });

  it('keeps what was typed when the backend no longer lets the user read the rest', async () => {
    const card = await open();
    await card.type('Goods');
    refusal = 'FORBIDDEN';
    const events = TestBed.inject(OrganizationService);
    events.reload(['expo']);
    // Waits until the refused read has reached the store. Without this, the check below could pass
    // before the card has had anything to cope with.
    await firstValueFrom(events.organizationSource('expo', false).pipe(filter((event) => !event?.isNormal())));
    expect(await card.shown()).toMatchObject({ texts: ['Goods'], says: 'Not saved yet' });
  });

  it('neither checks nor sends a field that does not show', async () => {
    const card = await open();
    await card.press('Meet');
    expect(await card.shown()).toMatchObject({ texts: ['Products', ''], buttons: ['Cancel', 'Save'] });
    // Hides the contact again. It is still empty and required, so the save below works only if
    // hidden fields are not checked.
    await card.press('Meet');
    await card.press('Show products');
    await card.press('Save');
    expect(updates.map(({ request }) => request)).toEqual([{ orgId: 'expo', products: { isEnabled: true } }]);
  });

  it('keeps what was typed when a save is refused, beside another card that is saved at the same time', async () => {
    // Two cards with the same fields share one store, so the reply to one also reaches the other.
    const [refused, saved] = [await open(), await open()];
    await refused.type('Goods');
    await saved.press('Show products');
    await refused.press('Save');
    await saved.press('Save');
    updates[0]!.answer({ success: false, reason: 'UpdateOrganizationReason.FORBIDDEN' });
    updates[1]!.answer({ success: true, org: { ...stored, mtime: 2, products: { ...stored.products, isEnabled: true } } });
    expect(await saved.shown()).toMatchObject({ says: 'Saved', error: undefined, texts: ['Products'] });
    // The refused card takes over the switch that the other has saved, and keeps its own text.
    expect(await refused.shown()).toMatchObject({
      switches: [true, false],
      texts: ['Goods'],
      buttons: ['Cancel', 'Save'],
      says: 'Not saved yet',
      error: 'You do not have permission to change this. Please ask another organiser.',
    });
  });

  it('names the field that the backend does not accept', async () => {
    const card = await open();
    await card.press('Show products');
    await card.type('Goods');
    await card.press('Save');
    // Without "request." the path is products, tab, EN_US. What `isEnabled` sends has no `tab`, so
    // the search goes on to the field whose update has a value there, labelled "Tab".
    const extra = { field: 'request.products.tab.EN_US' };
    updates[0]!.answer({ success: false, reason: 'UpdateOrganizationReason.BAD_REQUEST', extra });
    expect(await card.shown()).toMatchObject({ error: expect.stringContaining('“Tab” is not valid'), texts: ['Goods'] });
  });

  it("shows somebody else's change, except where the user has typed", async () => {
    const card = await open();
    await card.type('Goods');
    stored = { ...stored, mtime: 2, isMatchesEnabled: true, products: { isEnabled: true, tabSource: { EN_US: 'Wares', DE_DE: 'Waren' } } };
    TestBed.inject(OrganizationService).reload(['expo']);
    await vi.waitFor(async () => expect(await card.shown()).toMatchObject({ switches: [true, true], texts: ['Goods', ''] }));
    // The other user's change has made the empty, required contact appear. Switching "Meet" off
    // hides it, so that the form can be saved.
    await card.press('Meet');
    // Answers the question about a text changed by both sides in favour of the user's own.
    askAboutTexts(async () => 'OWN');
    await card.press('Save');
    // The choice concerns the language that was typed in: English is "Goods", while German is the
    // other user's "Waren".
    await vi.waitFor(() => expect(updates[0]?.request).toMatchObject({ products: { tab: { EN_US: 'Goods', DE_DE: 'Waren' } } }));
    updates[0]!.answer({ success: false });
    expect(await card.shown()).toMatchObject({ texts: ['Goods'], says: 'Not saved yet' });
    // Goes back to the latest stored event, with "Wares" and the contact showing, not to the one
    // the card opened with.
    await card.press('Cancel');
    expect(await card.shown()).toMatchObject({ texts: ['Wares', ''], buttons: [], says: '' });
  });
});
