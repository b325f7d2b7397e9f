/*
 * Answers an invitation by writing a welcome into the chat of the caller and the helper. The text
 * is chosen by the kind of invitation, translated for the caller, and filled with a first name and
 * the event's name. It is finished before anything is stored, because the finished text is what
 * tells whether the chat has this welcome already. Only for a new one are the helper's account and
 * the contact stored, and then the message is reported.
 */
import { ChatId } from '../../../src/core/ids/chat-id';
import { botApi } from '../../../src/repositories/bot/bot.api';
import { translate } from '../../records/present';
import { on } from '../../server/protocol';
import type { Account } from '../../world';
import { systemTexts as texts } from '../../world/words';
import { contact } from '../contacts/contacts.data';
import { findEvent } from '../../records/event-access';
import { report } from './sending';

/** It gets its account with the first invitation. */
const helper: Account = {
  id: 'helper',
  email: 'helper@mivora.test',
  name: 'Mivora',
  role: 'welcomes newcomers',
  locale: 'EN_US',
  photo: '/icons/icon-192.png',
  isBot: true,
};

/**
 * `kind` is the key, so a kind without an entry here has no welcome. The five texts go by
 * position: English, German, French, Spanish, Portuguese. A placeholder may stand only once in a
 * text, since `replace` with a string fills just the first.
 */
const welcome = {
  ONBOARD_HELPER: texts(
    'Hello {name}, good to have you here! To join an event, open the menu with your events, and search there for your invitation or ticket with your e-mail address. If the organisers gave you a code, enter it there.',
    'Hallo {name}, schön, dass Sie da sind! Um an einem Event teilzunehmen, öffnen Sie das Menü mit Ihren Events und suchen dort mit Ihrer E-Mail-Adresse nach Ihrer Einladung oder Ihrem Ticket. Haben die Veranstalter Ihnen einen Code gegeben, dann geben Sie ihn dort ein.',
    'Bonjour {name}, ravi de vous voir ici ! Pour rejoindre un événement, ouvrez le menu de vos événements et cherchez-y votre invitation ou votre billet avec votre adresse e-mail. Si les organisateurs vous ont donné un code, saisissez-le au même endroit.',
    'Hola, {name}: ¡qué bien que estés aquí! Para unirte a un evento, abre el menú con tus eventos y busca ahí tu invitación o tu entrada con tu dirección de correo. Si los organizadores te han dado un código, introdúcelo ahí.',
    'Olá, {name}, que bom ter a sua presença aqui! Para aderir a um evento, abra o menu com os seus eventos e procure aí o seu convite ou bilhete com o seu endereço de e-mail. Se os organizadores lhe deram um código, introduza-o aí.',
  ),
  ORG_FIRST_RUN: texts(
    'Hello {name}, welcome to {event}! Three things to begin with: mark the sessions that you like with a star, look who else is here, and write to somebody whom you want to meet.',
    'Hallo {name}, willkommen bei {event}! Drei Dinge für den Anfang: Merken Sie sich Sessions mit dem Stern, sehen Sie nach, wer noch da ist, und schreiben Sie jemandem, den Sie treffen möchten.',
    'Bonjour {name}, bienvenue à {event} ! Trois choses pour commencer : marquez d’une étoile les sessions qui vous plaisent, regardez qui d’autre est là, et écrivez à quelqu’un que vous souhaitez rencontrer.',
    'Hola, {name}: ¡te damos la bienvenida a {event}! Tres cosas para empezar: marca con una estrella las sesiones que te gusten, mira quién más está aquí y escribe a alguien a quien quieras conocer.',
    'Olá, {name}, damos-lhe as boas-vindas a {event}! Três coisas para começar: marque com uma estrela as sessões de que gosta, veja quem mais está aqui e escreva a alguém que queira conhecer.',
  ),
};

/** The same welcome is written once. */
on(botApi.invite, ['LOGIN'], ({ kind, orgId }, caller) => {
  const { account, backend, world } = caller;
  // Stays empty without an event. The onboarding text has no `{event}`, so the replacement below
  // leaves it as it is.
  const event = orgId ? translate(caller, orgId)(findEvent(caller, orgId).nameSource) : '';
  const text = translate(caller)(welcome[kind])
    .replace('{name}', account.name.split(' ')[0] ?? '')
    .replace('{event}', event);
  const chatId = `${ChatId.fromPairId(account.id, helper.id)}`;
  // Whole texts are compared, so a welcome to a second event with another name, or in another
  // language, is added to the same chat. A repeated one ends here with the same empty answer as
  // the first.
  if (world.chat.get(chatId)?.messages.some((it) => it.text === text)) return {};
  world.account.set(helper.id, helper);
  // One record is enough for the two to know each other, as `isAcquainted` accepts a contact in
  // either direction.
  const known = contact(helper.id, account.id);
  world.contact.set(known.id, known);
  report(backend, chatId, helper.id, { blurbType: 'TEXT', text });
  return {};
});
