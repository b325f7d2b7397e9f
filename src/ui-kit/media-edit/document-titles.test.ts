/*
 * Runs the editing of a document's title in a real DOM under two hosts: a reactive form, whose
 * control takes in each typed text at once, and a page that gets a new portfolio only when the
 * user saves. Both tests go through one helper that renders the host, opens the title's field and
 * hands back functions to press and type. The page answers a save only when the test sets its
 * signal, so the time between saving and the answer can be checked too.
 */
import { provideHttpClient } from '@angular/common/http';
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { Locale } from '@core/locale/locale.api';
import { type Portfolio, portfolio } from '@repositories/media/media-gallery';
import { provideIcons } from '../icons/icon-registry.service';
import { type EditedMedia, MediaControlComponent } from './media-control.component';
import { PortfolioEditableComponent } from './portfolio-editable.component';

/**
 * Each call builds a new portfolio around the same file id, so a second call stands for the same
 * document coming back from the host, even with an unchanged title.
 */
const plans = (title: string): Portfolio =>
  portfolio(
    {
      config: {},
      items: [{ portfolioItemType: 'DOCUMENT', preview: { fileId: 'plan', name: 'plan.pdf' }, titleSource: { EN_US: title } }],
    },
    '',
  );
const titleIn = ({ items }: Portfolio) => items[0]!.titleSource?.getText(Locale.EN_US);

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MediaControlComponent, ReactiveFormsModule],
  template: `<mv-media-control [locales]="locales" [formControl]="control" />`,
})
class ProductFormComponent {
  readonly locales = [Locale.EN_US];
  readonly control = new FormControl<Partial<EditedMedia>>({ portfolio: plans('Plan') });
}

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PortfolioEditableComponent],
  template: `
    <kiv-media-gallery-display-lib-portfolio-editable [view]="{ portfolio: stored(), locales }" (portfolioEdit)="sent.push($event)" />
  `,
})
class ExhibitorPageComponent {
  readonly locales = [Locale.EN_US];
  readonly stored = signal(plans('Plan'));
  /**
   * Collects each emitted portfolio, so its length tells how often the user's saving got through.
   */
  readonly sent: Portfolio[] = [];
}

async function show<C>(component: new () => C) {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideIcons()] });
  const fixture = TestBed.createComponent(component);
  await fixture.whenStable();
  const element: HTMLElement = fixture.nativeElement;
  const press = async (selector: string) => {
    element.querySelector<HTMLElement>(selector)!.click();
    await fixture.whenStable();
  };
  const type = async (text: string) => {
    const field = element.querySelector('input')!;
    field.value = text;
    // Setting `value` from code fires no event, so the component would not notice the text without
    // this one.
    field.dispatchEvent(new Event('input'));
    await fixture.whenStable();
  };
  await press('[aria-expanded]');
  // `field` looks the input up anew on each call, and gives undefined once the title is no longer
  // being edited.
  return { host: fixture.componentInstance, fixture, press, type, field: () => element.querySelector('input')?.value };
}

it('belongs to the form around it from the first letter on, until it is cancelled', async () => {
  const { host, press, type } = await show(ProductFormComponent);
  const title = () => titleIn(host.control.value!.portfolio!);
  expect(host.control.dirty).toBe(false);
  await type('Floor plan');
  expect([title(), host.control.dirty]).toEqual(['Floor plan', true]);
  await press('.buttons button');
  // The first of the buttons cancels, which takes the typed title out of the control's value
  // again.
  expect(title()).toBe('Plan');
});

it('stays in its own form until it is stored, also when it is refused', async () => {
  const { host, fixture, press, type, field } = await show(ExhibitorPageComponent);
  const answer = async (title: string) => {
    host.stored.set(plans(title));
    await fixture.whenStable();
  };
  await type('Floor plan');
  expect(host.sent).toEqual([]);
  await press('button:not([type])');
  // The second press comes before the host has answered, and must not send the title again.
  await press('button:not([type])');
  expect([host.sent.map(titleIn), field()]).toEqual([['Floor plan'], 'Floor plan']);
  // Handing back the old title is a refusal: the field stays open with what was typed, so that it
  // can be sent once more.
  await answer('Plan');
  expect(field()).toBe('Floor plan');
  await press('button:not([type])');
  await answer('Floor plan');
  expect([host.sent.length, field()]).toEqual([2, undefined]);
});
