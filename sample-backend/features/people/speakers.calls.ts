/*
 * Answers the calls with which organisers read, list, enter, change, import and remove speakers,
 * and send them their form. Creating, updating and importing all end in one function, which saves
 * the change and then, if the speaker's new address belongs to a participant, merges the two into
 * one profile. The handlers differ in what they check before that: the rights, the address and the
 * photo. They all work on the people in the caller's world, where a speaker is a person with
 * isSpeaker, with or without an account.
 */
import { CustomEmail } from '../../../src/repositories/custom-email/custom-email.api';
import { orgProfileApi, speakerFormInvitation } from '../../../src/repositories/org-profile/org-profile.api';
import { isAddress, ownerOfEmail } from '../accounts/accounts';
import { newId, pageOf, readEach, recordsIn } from '../../records/entities';
import { emailTo } from '../emails/event-email';
import { checkOrganiser, memberId, personId, profileIdOf, rightsOf } from '../../records/event-access';
import { asSpeaker, takePlaceOf } from './entered-speakers';
import { fullName, type Person } from './people.data';
import { changePerson, findPerson, photoOf, showPerson, speakerForm } from './people-access';
import { removePerson } from './leaving';
import { readSpeakers } from './speaker-sheet';
import { type Caller, on, refuse } from '../../server/protocol';
import { clock } from '../../server/clock';

// Goes through the ids one by one. The right is checked inside the callback, so whatever the check
// or the lookup throws for an id reaches readEach, which puts the reply together.
on(orgProfileApi.readSource, ['LOGIN'], ({ orgId, profileIdList }, caller) => ({
  profileById: readEach(profileIdList, (id) => {
    // Comes before the lookup, so that somebody who isn't an organiser gets the same refusal
    // whether the profile exists or not.
    checkOrganiser(caller, orgId);
    return showPerson(caller, findPerson(caller, orgId, id), 'source');
  }),
}));

// The list has the profiles in the same form as readSource, with 'source', so that an entry of the
// table and a profile opened for editing show the same fields.
on(orgProfileApi.listSpeakers, ['LOGIN'], (request, caller) => {
  checkOrganiser(caller, request.orgId);
  // The filter has to come before the paging. If pages were cut from all people first, a page of
  // 500 could hold fewer speakers than the limit, or none.
  const speakers = recordsIn(caller.world.person, request.orgId).filter((it) => it.isSpeaker);
  // The request brings the limit and the cursor along. What pageOf gives back besides the page is
  // spread into the reply, so the client finds there what it needs to go on.
  const { page, rest } = pageOf(speakers, request);
  return { profiles: page.map((it) => showPerson(caller, it, 'source')), ...rest };
});

/** A speaker without an account. */
function newSpeaker(orgId: string): Person {
  // Builds the record without storing it: it gets into the world when changeSpeaker passes it on.
  // So a caller who drops it leaves no trace.
  const profileId = profileIdOf(newId());
  // isPhony is what marks a person as having no account. The import and the update read it to
  // decide whether the e-mail address may be changed.
  const kind = { isPhony: true, isSpeaker: true, isLocalWhenHybrid: true };
  // The key of the record is made of the event and the profile, as "expo-samPrf" is for the
  // profile "samPrf" in "expo", so the same profileId in two events gives two records.
  return { id: personId(orgId, profileId), orgId, profileId, mtime: 0, ctime: clock.now(), ...kind };
}

// A speaker can be entered without an e-mail address. Only an address that is given and isn't one
// is refused, and nothing has been stored by then.
on(orgProfileApi.create, ['LOGIN'], ({ orgId, ...changes }, caller) => {
  // Asks for the right itself and doesn't use checkOrganiser, so that the reply has this reason.
  // Removing a speaker does the same.
  if (!rightsOf(caller, orgId).isOrganiser) return refuse('ORG_ADMIN_REQUIRED');
  // The fields from photoOf are spread after the changes, so they win over the photo as it came
  // with the request.
  return changes.email && !isAddress(changes.email)
    ? refuse('INVALID_EMAIL')
    : changeSpeaker(caller, newSpeaker(orgId), { ...changes, ...photoOf(caller, changes) });
});

/** A participant with a speaker's new address is that speaker, as organisers say by it. Returns the profile that the speaker has then. */
function changeSpeaker(caller: Caller, person: Person, changes: { readonly email?: string | null }) {
  // Saves the change first, address included. The lookups below need the speaker in the world, and
  // a new one isn't there before this line. This reply is the answer in the usual case, where
  // nobody else has the address.
  const reply = changePerson(caller, person, changes);
  // Without an address among the changes nobody is looked up, so a change of, say, the job title
  // can't join two profiles.
  const owner = changes.email ? ownerOfEmail(caller.backend, changes.email) : undefined;
  // The owner of the address counts only if that account has a record in this very event. Somebody
  // who has an account but doesn't take part gives no participant, and the speaker stays as
  // entered.
  const participant = caller.world.person.get(memberId(person.orgId, owner?.id ?? ''));
  // Read again by the id, because the argument is the state before the change. Joining with that
  // one would lose the fields that were just saved.
  const speaker = caller.world.person.get(person.id);
  // Either there is nobody to join with, or the speaker isn't stored. The reply from above then
  // stands as it is, a refusal included.
  if (!participant || !speaker) return reply;
  // Saves the joined record through the same function as any other change, with no further fields,
  // to get a reply of the same form. For example, when a sheet gives person52Prf the address of
  // the participant benPrf, benPrf is the speaker that remains in the list.
  const joined = changePerson(caller, asSpeaker(speaker, participant), {});
  // Comes after the joined profile is saved, so that what pointed to the entered speaker can be
  // handed to a profile that is already there.
  takePlaceOf(caller, speaker, participant.profileId);
  // The first reply would show a profile that has just been replaced, so the caller gets the one
  // of the participant.
  return joined;
}

/** The e-mail address can be changed only for people without an account. */
on(orgProfileApi.update, ['LOGIN'], ({ orgId, profileId, deletePhoto, ...changes }, caller) => {
  // The order matters for the replies: the right comes first, then whether the profile exists, and
  // then what is wrong with the address.
  checkOrganiser(caller, orgId);
  // Needed before the address is checked, since it depends on the person whether a new one is
  // allowed at all.
  const person = findPerson(caller, orgId, profileId);
  // One reason stands for two cases: the person has an account, or the text isn't an address.
  // Leaving the address out, or sending it empty, passes this check. An account's address is
  // refused here even if it is the one that it already has.
  if (changes.email && !(person.isPhony && isAddress(changes.email))) return refuse('INVALID_EMAIL');
  // deletePhoto was taken out of the changes above, so it isn't saved as a field of the person. It
  // goes to photoOf alone, whose result then decides about the photo.
  return changeSpeaker(caller, person, { ...changes, ...photoOf(caller, { ...changes, deletePhoto }) });
});

// The person is looked up only for organisers, as the conditional evaluates one branch; for others
// the reply is the refusal, whether or not the profile exists.
on(orgProfileApi.remove, ['LOGIN'], ({ orgId, profileId }, caller) =>
  rightsOf(caller, orgId).isOrganiser ? removePerson(caller, findPerson(caller, orgId, profileId)) : refuse('ORG_ADMIN_REQUIRED'),
);

/** Imports all rows, or none. */
on(orgProfileApi.addCsv, ['LOGIN'], async ({ orgId, data }, caller) => {
  // Stands before the file is read, so the work on a large sheet isn't done for somebody who may
  // not import it.
  checkOrganiser(caller, orgId);
  // The loop starts when readSpeakers has gone through the whole sheet. A fault in the last row
  // therefore ends the call before the first row is saved; saving inside the reading would break
  // that. A row that found nobody has no held, and gets a new speaker of its own. Each row passes
  // through changeSpeaker, so a sheet can join a speaker with a participant just as the form can.
  for (const { held, fields } of await readSpeakers(caller, orgId, data)) changeSpeaker(caller, held ?? newSpeaker(orgId), fields);
  // The replies for the single rows are dropped. A client that wants to show the result has to
  // list the speakers again.
  return {};
});

// Sends first and notes it afterwards, so the log of the person has an entry only for a mail that
// was handed over.
on(orgProfileApi.sendForm, ['LOGIN'], ({ orgId, profileId, customEmailId }, caller) => {
  checkOrganiser(caller, orgId);
  const person = findPerson(caller, orgId, profileId);
  // Checked before the mail is built. Nothing is sent or logged for a speaker without an address,
  // and the status of the form stays as it was.
  if (!person.email) return refuse('SEND_FAILED');
  // An id that can't be read as one of the kinds of mail falls back to the invitation to the form.
  const kind = CustomEmail.fromJsonOr(customEmailId, CustomEmail.SPEAKER_FORM_INVITATION);
  // A speaker may have been entered with an address and no name. The name is then empty, and the
  // mail uses the address in its place.
  const name = fullName(person) || person.email;
  // The mail goes to the address of the profile, which for a speaker without an account is the
  // only one there is.
  const mail = emailTo(caller.backend, orgId, kind, person.email, { name });
  // The link leads to the form of the event. It has to be sent before the change below: if sending
  // throws, no entry claims that it was sent.
  caller.backend.sendLink(mail, speakerForm(orgId));
  // Appends to the log in a new array and starts one if there was none. The status becomes INVITED
  // for the invitation alone: for other mails the condition is false, and spreading false adds no
  // field, so a status that is further on isn't set back by them.
  return changePerson(caller, person, {
    emailLog: [...(person.emailLog ?? []), { customEmailId, date: clock.now() }],
    ...(customEmailId === speakerFormInvitation && { speakerFormStatus: 'INVITED' }),
  });
});
