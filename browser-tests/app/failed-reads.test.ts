import type { Call } from '../../src/core/requests/call';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { groupApi } from '../../src/repositories/group/group.api';
import { lectureFormApi } from '../../src/repositories/lecture-form/lecture-form.api';
import { orgProfileApi } from '../../src/repositories/org-profile/org-profile.api';
import { phoneTrackApi } from '../../src/repositories/phone/phone.api';
import { productApi } from '../../src/repositories/product/product.api';
import { expect, test } from '../fixtures';

const notice = 'Some of this page could not be loaded. We keep trying.';
const failedList = 'The list could not be loaded.';

interface Row {
  readonly address: string;
  readonly user: string;
  /** The read that fails. */
  readonly call: Pick<Call<object, object>, 'url'>;
  /** What the page says of it. */
  readonly says?: string;
  /** What it must not claim meanwhile. */
  readonly claim: string;
  /** What is there when the backend works again. */
  readonly content: string;
}

const rows: readonly Row[] = [
  { address: '/org/expo/unconference/now', user: 'anna', call: chatApi.blurbs, claim: 'Start discussion', content: 'Room is full' },
  { address: '/org/expo/unconference/now', user: 'anna', call: phoneTrackApi.list, claim: 'Nobody is there yet', content: 'Room is full' },
  { address: '/inbox/profile/GROUP-elmsund', user: 'anna', call: groupApi.read, claim: 'Member', content: 'Administrator' },
  {
    address: '/org/expo/vendor/exhibitor/exhibitor0',
    user: 'vera',
    call: productApi.vendorList,
    claim: '0 / 10',
    content: '7 / 10',
  },
  { address: '/org/expo/program/list', user: 'anna', call: orgProfileApi.read, claim: 'No sessions', content: 'Cold chains, warm cities' },
  {
    address: '/org/expo/admin/product/list',
    user: 'olga',
    call: productApi.readSource,
    claim: 'Nothing here yet',
    content: 'Not published',
  },
  {
    address: '/org/expo/admin/lecture/list',
    user: 'olga',
    call: lectureFormApi.read,
    says: failedList,
    claim: notice,
    content: 'Cold chains, warm cities',
  },
];

for (const { address, user, call, says = notice, claim, content } of rows)
  test(`${address} says that a part is missing, claims nothing of it, and completes itself: ${call.url}`, async ({
    app,
    backend,
    page,
  }) => {
    await backend.control('fail', { path: call.url, status: 500, times: 1000 });
    await app.signIn(user);
    await app.open(`/#${address}`);
    await expect(page.getByText(says)).toBeVisible({ timeout: 30_000 });
    await expect(page.getByText(claim, { exact: true })).toHaveCount(0);
    await backend.control('reset', {});
    await expect(page.getByText(content, { exact: true }).first()).toBeVisible({ timeout: 20_000 });
    await expect(page.getByText(says)).toHaveCount(0);
  });
