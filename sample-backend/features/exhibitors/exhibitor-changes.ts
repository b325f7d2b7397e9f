import { ChatType } from '../../../src/core/ids/chat-id';
import { tagSelects } from '../../../src/repositories/organization/tag-select/tag-select';
import { CustomEmail } from '../../../src/repositories/custom-email/custom-email.api';
import type { VendorFields } from '../../../src/repositories/vendor/vendor.api';
import { recordIn } from '../../records/entities';
import { uploadedFile } from '../../records/media';
import { translate } from '../../records/present';
import type { Backend } from '../../server/backend';
import { type Caller, refuse } from '../../server/protocol';
import { addressOf, newsAddress } from '../accounts/accounts';
import type { Account } from '../../world';
import { isKnown } from '../chats/chat-access';
import { membersOf, partsOf } from '../chats/chat-members';
import { chatMessage } from '../chats/sending';
import { bookOwnerOf, contactId } from '../contacts/contacts.data';
import { emailTo } from '../emails/event-email';
import { hasOnlyEditLink, memberId, personId, profileIdOf } from '../../records/event-access';
import { isHiddenFrom } from './exhibitor-access';
import type { Exhibitor } from './exhibitors.data';
import { mailIn, systemMails } from '../emails/system-mails';

type Ids = readonly string[] | null | undefined;

const added = (after: Ids, before: Ids) => (after ?? []).filter((id) => !before?.includes(id));

/** Refuses staff who are not in the event, and accounts that the caller does not know. Those whom the exhibitor has already may stay. */
export function checkPeople(caller: Caller, { orgId, ...before }: Exhibitor, { staff, staffPending, admins }: VendorFields): void {
  const { world } = caller;
  const accounts = [...added(staffPending, before.staffPending), ...added(admins, before.admins)];
  const mayName = (id: string) =>
    id === caller.account.id || world.contact.has(contactId(bookOwnerOf(caller), id)) || (!hasOnlyEditLink(caller) && isKnown(caller, id));
  const isInEvent = (id: string) => world.person.has(personId(orgId, id));
  if (!accounts.every(mayName) || !added(staff, before.staff).every(isInEvent)) throw refuse('BAD_REQUEST');
}

/** Accounts join the staff as soon as they take part in the event, and somebody has agreed who may. Until then they are pending. */
export function staffAfter({ world }: Caller, { staffToConfirm, ...exhibitor }: Exhibitor, fields: VendorFields) {
  const { staff, staffPending } = { ...exhibitor, ...fields };
  const pending = staffPending ?? [];
  const isAgreed = (id: string) => !staffToConfirm?.includes(id) && world.person.has(memberId(exhibitor.orgId, id));
  const members = [...new Set([...(staff ?? []), ...pending.filter(isAgreed).map(profileIdOf)])];
  const waiting = pending.filter((id) => !members.includes(profileIdOf(id)));
  return { staff: members, staffPending: waiting, staffToConfirm: staffToConfirm?.filter((id) => waiting.includes(id)) };
}

/** Saves an exhibitor whose people may be others than before, and tells them which chats they have or have lost. */
export function saveWithPeople({ backend, world }: Pick<Caller, 'backend' | 'world'>, exhibitor: Exhibitor): void {
  const isOwn = (chatId: string) => {
    const { type, ids } = partsOf(chatId);
    return (type === ChatType.VENDOR_USER || type === ChatType.VENDOR_ANON) && ids[1] === exhibitor.id;
  };
  const chats = [...world.chat.keys()].filter(isOwn).map((chatId) => ({ chatId, before: membersOf(world, chatId) }));
  backend.save('exhibitor', exhibitor);
  for (const { chatId, before } of chats) {
    const members = membersOf(world, chatId);
    const added = members.filter((id) => !before.includes(id));
    for (const id of added) backend.channels.tell(id, chatMessage('CHAT_MEMBERSHIP', { chatId, members, isMember: true, added }));
    for (const id of before.filter((id) => !members.includes(id)))
      backend.channels.tell(id, chatMessage('CHAT_MEMBERSHIP', { chatId, members: [], isMember: false, added: [] }));
  }
}

/**
 * Invites those to the event who are new among the admins or in the staff, and do not take part yet. Of new staff who do, somebody has to say
 * whether they work there.
 */
export function invitePeople({ backend, world }: Caller, exhibitor: Exhibitor, before: Exhibitor): void {
  const { orgId, nameSource } = exhibitor;
  const isMember = (id: string) => world.person.has(memberId(orgId, id));
  const invite = (kind: CustomEmail, id: string) => {
    const to = addressOf(backend, id);
    if (!to) return;
    const mail = emailTo(backend, orgId, kind, to, { company: nameSource });
    backend.sendLink(mail, { actionType: 'ORG_INVITE', orgId, ownerEmail: to, interactive: false });
  };
  const admins = added(exhibitor.admins, before.admins).filter((id) => !isMember(id));
  for (const id of admins) invite(CustomEmail.ORG_INVITATION_VENDOR_ADMIN, id);
  for (const id of added(exhibitor.staffPending, before.staffPending)) {
    const account = world.account.get(id);
    if (account && isMember(id)) askAdmins(backend, exhibitor, account);
    else if (!admins.includes(id)) invite(CustomEmail.ORG_INVITATION_TEAM, id);
  }
}

/** Asks the exhibitor's admins whether somebody works there, or the organisers if it has none. */
export function askAdmins(backend: Backend, { orgId, vendorId, admins, nameSource }: Exhibitor, account: Account): void {
  const { world } = backend;
  const name = account.name ? `${account.name} (${account.email})` : account.email;
  for (const id of admins?.length ? admins : (world.event.get(orgId)?.admins ?? [])) {
    const admin = world.account.get(id);
    const to = newsAddress(admin);
    const company = translate({ world, language: admin?.locale }, orgId)(nameSource);
    const mail = mailIn(admin?.locale, systemMails.staff(name, company));
    if (to) backend.sendLink({ to, ...mail }, { actionType: 'VENDOR', orgId, vendorId, actionTarget: 'INFO' });
  }
}

/** The answers to the organisers' questions. Those that only organisers see stay as they are, whatever an exhibitor sends. */
export function answersAfter(caller: Caller, { orgId, ...before }: Exhibitor, answers: NonNullable<VendorFields['customData']>) {
  const { customData: held, answerFiles = [] } = before;
  const isHidden = isHiddenFrom(caller, orgId);
  const taken = answers.filter((it) => !isHidden(it));
  return {
    customData: [...taken.map(({ tempFileId: _, ...answer }) => answer), ...(held ?? []).filter(isHidden)],
    answerFiles: taken.flatMap(({ customId, filename, tempFileId }) => {
      if (!customId || !filename) return [];
      const file = answerFiles.find((it) => it.customId === customId);
      if (!tempFileId || tempFileId === file?.fileId) return file ? [file] : [];
      return [{ customId, fileId: uploadedFile(caller, tempFileId, { name: filename }).id }];
    }),
  };
}

/** Refuses more marks in a catalogue than the exhibitor's package includes. Those above a chosen mark do not count. */
export function checkMarks({ world }: Caller, { orgId, quota, marks: before }: Exhibitor, marks: readonly string[]): void {
  for (const { catalogId, limit } of quota?.markLimits ?? []) {
    const { nodes } = recordIn(world.catalog, orgId, catalogId ?? '');
    for (const tree of tagSelects([{ type: 'LEAF', title: '', nodes }])) {
      const { short } = tree.toSelection(marks.filter((mark) => tree.tagSet.contains(mark)));
      if (short.length > (limit ?? 0) && !short.every((mark) => before?.includes(mark))) throw refuse('FORBIDDEN');
    }
  }
}
