import { HOUR } from '../../../src/core/time/time-units';
import { signedUrlApi } from '../../../src/repositories/file/signed-url.api';
import { holds } from '../../records/media';
import { clock } from '../../server/clock';
import { type Caller, on, Refusal, refuse } from '../../server/protocol';
import { findChat, findMessage } from '../chats/chat-access';
import { profileIdOf, rightsOf } from '../../records/event-access';
import { editable, showExhibitor, visibleExhibitor } from '../exhibitors/exhibitor-access';
import { addViews, downloaded } from '../exhibitors/views.data';
import { visiblePage } from '../pages/page-access';
import { findFellow } from '../people/people-access';
import { visibleProduct } from '../products/product-access';
import { showSession, visibleSession } from '../programme/session-access';
import type { Session } from '../programme/sessions.data';
import { signedFile, type StoredFile } from '../../records/files';

/** Signs the address of a file for callers who get a record that holds it; `orgId` is the event that they look for it in. */
function signed(caller: Caller, fileId: string, orgId?: string) {
  const { backend, world } = caller;
  const file = world.file.get(fileId);
  if (!file) return refuse('NOT_FOUND');
  const holders = <R extends { readonly orgId: string }>(records: ReadonlyMap<string, R>) =>
    [...records.values()].filter((it) => it.orgId === (orgId ?? it.orgId) && holds(it, file));
  const isOpen =
    holders(world.session).some((it) => isAllowed(() => mayReadSlides(caller, it, file))) ||
    holders(world.exhibitor).some((it) =>
      isAllowed(() => {
        const { gallery, portfolio } = showExhibitor(caller, visibleExhibitor(caller, it.orgId, it.vendorId), 'page');
        return holds({ gallery, portfolio }, file);
      }),
    ) ||
    holders(world.product).some((it) =>
      isAllowed(() => {
        const { gallery, portfolio } = visibleProduct(caller, it.orgId, it.catalogId, it.productId);
        // Visitors have to register before they can load a document.
        return holds(caller.claims?.accountId ? { gallery, portfolio } : { gallery }, file);
      }),
    ) ||
    holders(world.page).some((it) =>
      isAllowed(() => {
        const { gallery, portfolio } = visiblePage(caller, it.orgId, it.pageId);
        return holds({ gallery, portfolio }, file);
      }),
    );
  return isOpen ? signedFile(backend, file) : refuse('FORBIDDEN');
}

function isAllowed(check: () => boolean): boolean {
  try {
    return check();
  } catch (error) {
    if (error instanceof Refusal) return false;
    throw error;
  }
}

/** Slides are for people with an account. Unless the event shows them earlier, they are secret until their session begins. */
function mayReadSlides(caller: Caller, { orgId, eventId, period, speakers }: Session, file: StoredFile): boolean {
  const { accountId } = caller.claims ?? {};
  const { isOrganiser } = rightsOf(caller, orgId);
  if (!accountId || !holds(showSession(caller, visibleSession(caller, orgId, eventId), isOrganiser), file)) return false;
  const isEarly = caller.world.event.get(orgId)?.lectures?.handoutVisibility === 'ALWAYS';
  return isOrganiser || !!speakers?.includes(profileIdOf(accountId)) || isEarly || period.start <= clock.now();
}

on(signedUrlApi.file, ['LOGIN', 'ORG_ANON', 'ORG_EDIT'], ({ fileId }, caller) => signed(caller, fileId));

/** The documents of exhibitors count for their figures. */
on(signedUrlApi.orgFile, ['LOGIN', 'ORG_ANON', 'ORG_EDIT'], ({ orgId, fileId }, caller) => {
  const answer = signed(caller, fileId, orgId);
  if (answer instanceof Refusal) return answer;
  addViews(caller, downloaded(caller.world, orgId, fileId), { orgId, time: clock.now(), duration: 0 });
  return answer;
});

/** The files on a person's page are for those who know them. */
on(signedUrlApi.profileFile, ['LOGIN'], ({ profileId, fileId }, caller) => {
  const { account, backend, world } = caller;
  const file = world.file.get(fileId);
  const isKnown = profileId === profileIdOf(account.id) || !!findFellow(caller, profileId);
  return file && isKnown && holds(world.personalMedia.get(profileId) ?? {}, file) ? signedFile(backend, file) : refuse('NOT_FOUND');
});

/** The file with which an exhibitor has answered a question is for its editors and the organisers. */
on(signedUrlApi.vendorAnswer, ['LOGIN', 'ORG_EDIT'], ({ orgId, vendorId, customId }, caller) => {
  const { answerFiles = [] } = editable(caller, orgId, vendorId);
  const file = caller.world.file.get(answerFiles.find((it) => it.customId === customId)?.fileId ?? '');
  return file ? signedFile(caller.backend, file) : refuse('NOT_FOUND');
});

/** The file of a message is for those who read the chat. */
on(signedUrlApi.blurb, ['LOGIN', 'ORG_ANON'], ({ chatId, blurbId }, caller) => {
  const { backend, world } = caller;
  const { fileId = '', isDeleted } = findMessage(caller, findChat(caller, chatId), blurbId);
  const file = world.file.get(fileId);
  return file && !isDeleted ? signedFile(backend, file) : refuse('NOT_FOUND');
});

/** The other services that an event shows to its participants, by their ids. */
const services: Readonly<Record<string, readonly string[]>> = { expo: ['quiz'] };

on(signedUrlApi.createExternalJwt, ['LOGIN'], ({ orgId, clientId }, caller) => {
  const { account, backend } = caller;
  if (!rightsOf(caller, orgId).isMember) return refuse('FORBIDDEN');
  if (!services[orgId]?.includes(clientId)) return refuse('NOT_FOUND');
  const expires = clock.now() + HOUR;
  return { jwt: backend.tokens.signForService({ sub: account.id, aud: clientId, orgId, exp: Math.floor(expires / 1000) }), expires };
});
