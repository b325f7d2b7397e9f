import { TestBed } from '@angular/core/testing';
import { OrgAnonConfigId } from '@core/ids/org-ids';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { OrgAnonRegistrationService } from '@navigation/signin/org-anon-registration.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { map } from 'rxjs';
import { type PageFrameView, PageFrameViewModel } from './page-frame.view-model';

const orgAnonConfigId = OrgAnonConfigId.make('expo', 'gate');
const visitor = (registrationOption: string) => ({ getId: () => orgAnonConfigId, registrationOption });
const quiz = 'https://quiz.test/{jwt:quiz}';
let hasToken: boolean;
let asked: number;

function open(urlTemplate: string, anon: object | false = false) {
  asked = 0;
  const answer = () => {
    asked++;
    return hasToken ? { success: true, jwt: `token${asked}`, expires: 0 } : { success: false, reason: 'CreateExternalJwtReason.FORBIDDEN' };
  };
  TestBed.configureTestingModule({
    providers: [
      PageFrameViewModel,
      provideStoreWith(answer),
      { provide: OrgAccessPermissionsService, useValue: { orgAnonConfigOrFalse: () => map(() => anon) } },
      { provide: OrgAnonRegistrationService, useValue: {} },
    ],
  });
  const viewModel = TestBed.inject(PageFrameViewModel);
  const seen: PageFrameView[] = [];
  viewModel.view.subscribe((it) => seen.push(it));
  viewModel.params.set({ orgId: 'expo', urlTemplate });
  return { viewModel, seen };
}

it.each<[string, string, object | false, boolean, object]>([
  [
    'the page with the token of the user',
    quiz,
    false,
    true,
    { status: 'SHOWN', src: expect.anything(), address: 'https://quiz.test/token1' },
  ],
  [
    'a page that needs no token to a visitor',
    'https://map.test',
    visitor('NONE'),
    false,
    { status: 'SHOWN', src: expect.anything(), address: 'https://map.test' },
  ],
  ['a visitor the way to register', quiz, visitor('RegistrationOption.MIVORA'), false, { status: 'CLOSED', registration: orgAnonConfigId }],
  ['a visitor who cannot register that it is closed', quiz, visitor('RegistrationOption.NONE'), false, { status: 'CLOSED' }],
  ['a refusal to a participant', quiz, false, false, { status: 'FAILED' }],
  ['no script', 'javascript:alert("{jwt:quiz}")', false, true, { status: 'REFUSED' }],
])('shows %s', (_, urlTemplate, anon, isGiven, view) => {
  hasToken = isGiven;
  expect(open(urlTemplate, anon).seen.at(-1)).toEqual(view);
});

it('asks for another token only when the user tries again', () => {
  hasToken = false;
  const { viewModel, seen } = open(quiz);
  hasToken = true;
  viewModel.params.set({ orgId: 'expo', urlTemplate: quiz });
  expect([seen.at(-1)?.status, asked]).toEqual(['FAILED', 1]);
  viewModel.handle({ type: 'RETRY' });
  expect([seen.at(-1)?.status, asked]).toEqual(['SHOWN', 2]);
});
