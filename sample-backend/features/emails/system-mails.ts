/*
 * Holds the wording of the mails that the backend writes by itself, in five languages, and picks
 * the one for a reader. Mails without variable parts are plain objects; the others are functions
 * that put their arguments into the sentences and return the same shape. Either way the result has
 * all languages at once, and `mailIn` reduces it to one subject, one text and their locale. Names,
 * times and `facts` go into all five languages unchanged, so they have to be finished text.
 * Nothing here sends a mail or keeps state.
 */
import type { Mail } from '../../server/backend';
import { type SystemTexts, systemTexts as texts } from '../../world/words';

/**
 * Both fields hold every language until `mailIn` chooses. The `satisfies` at the end of
 * `systemMails` holds each entry to this shape, whether it is an object or a function returning
 * one, and still leaves each function its own parameters for those who call it.
 */
export interface SystemMail {
  readonly subject: SystemTexts;
  readonly text: SystemTexts;
}

/**
 * Shared by `EMAIL_VALIDATION` and `EMAIL_ALIAS`, whose mails differ in their text alone, so a
 * change here shows in both. As everywhere in this module, the position of an argument decides its
 * language: English, German, French, Spanish, Portuguese. Swapped arguments would still compile,
 * as all are strings.
 */
const confirmAddress = texts(
  'Please confirm your e-mail address',
  'Bitte bestätigen Sie Ihre E-Mail-Adresse',
  'Confirmez votre adresse e-mail',
  'Confirma tu dirección de correo',
  'Confirme o seu endereço de e-mail',
);

/**
 * Takes the place of a person without a name in `meeting` and `boothMeeting`. It has a capital
 * because it opens the sentence there. Each language reads its own field: with an empty name, the
 * German text begins with “Jemand möchte Sie treffen”.
 */
const somebody = texts('Somebody', 'Jemand', 'Quelqu’un', 'Alguien', 'Alguém');

/**
 * Written to stand inside a sentence, hence without a capital except in German, where nouns have
 * one.
 */
export const videocall = texts('video call', 'Videoanruf', 'appel vidéo', 'videollamada', 'videochamada');

/**
 * Also the word for `ONLINE` in `places`, so a change here alters the mails about moved sessions.
 * Three of the languages share the same word, but each still needs its argument, as the position
 * decides the language.
 */
export const online = texts('online', 'online', 'en ligne', 'en línea', 'online');

/** How a session takes place from now on. */
const places = {
  ONLINE: online,
  ON_PREMISE: texts('on site', 'vor Ort', 'sur place', 'presencial', 'no local'),
  HYBRID: texts('on site and online', 'vor Ort und online', 'sur place et en ligne', 'presencial y en línea', 'no local e online'),
  ROOMLESS: texts(
    'room not settled yet',
    'Raum noch offen',
    'salle pas encore connue',
    'sala todavía por confirmar',
    'sala ainda por confirmar',
  ),
};

/** What the backend itself writes to people. Not every account has a name. */
export const systemMails = {
  LOGIN: {
    subject: texts('Your login link', 'Ihr Anmeldelink', 'Votre lien de connexion', 'Tu enlace de acceso', 'O seu link de acesso'),
    text: texts(
      'This link logs you in once. It is good for an hour.',
      'Dieser Link meldet Sie einmal an. Er gilt eine Stunde.',
      'Ce lien vous connecte une fois. Il est valable une heure.',
      'Este enlace inicia tu sesión una vez. Vale durante una hora.',
      'Este link permite entrar uma vez. É válido durante uma hora.',
    ),
  },
  EMAIL_VALIDATION: {
    subject: confirmAddress,
    text: texts(
      'Is this address yours? Then open the link.',
      'Gehört diese Adresse Ihnen? Dann öffnen Sie den Link.',
      'Cette adresse est la vôtre ? Alors ouvrez le lien.',
      '¿Es tuya esta dirección? Entonces abre el enlace.',
      'Este endereço é seu? Então abra o link.',
    ),
  },
  EMAIL_ALIAS: {
    subject: confirmAddress,
    text: texts(
      'Is this address yours, too? Then open the link.',
      'Gehört auch diese Adresse Ihnen? Dann öffnen Sie den Link.',
      'Cette adresse est aussi la vôtre ? Alors ouvrez le lien.',
      '¿También es tuya esta dirección? Entonces abre el enlace.',
      'Este endereço também é seu? Então abra o link.',
    ),
  },
  PASSWORD_RESET: {
    subject: texts(
      'Choose a new password',
      'Wählen Sie ein neues Passwort',
      'Choisissez un nouveau mot de passe',
      'Elige una contraseña nueva',
      'Escolha uma nova palavra-passe',
    ),
    text: texts(
      'Open the link to choose a new password. It is good for an hour.',
      'Öffnen Sie den Link, um ein neues Passwort zu wählen. Er gilt eine Stunde.',
      'Ouvrez le lien pour choisir un nouveau mot de passe. Il est valable une heure.',
      'Abre el enlace para elegir una contraseña nueva. Vale durante una hora.',
      'Abra o link para escolher uma nova palavra-passe. É válido durante uma hora.',
    ),
  },
  accountDeletion: {
    subject: texts(
      'Delete your account?',
      'Ihr Konto löschen?',
      'Supprimer votre compte ?',
      '¿Eliminar tu cuenta?',
      'Eliminar a sua conta?',
    ),
    text: texts(
      'Do you want to delete your account, with all its chats? Then answer this e-mail.',
      'Möchten Sie Ihr Konto mit allen Chats löschen? Dann antworten Sie auf diese E-Mail.',
      'Voulez-vous supprimer votre compte, avec toutes ses discussions ? Alors répondez à cet e-mail.',
      '¿Quieres eliminar tu cuenta con todos sus chats? Entonces responde a este correo.',
      'Quer eliminar a sua conta, com todos os chats? Então responda a este e-mail.',
    ),
  },

  /** `event` is not given if they can be for several. */
  tickets: (event = '') => ({
    subject: texts(
      event ? `Your tickets: ${event}` : 'Your tickets',
      event ? `Ihre Tickets: ${event}` : 'Ihre Tickets',
      event ? `Vos billets : ${event}` : 'Vos billets',
      event ? `Tus entradas: ${event}` : 'Tus entradas',
      event ? `Os seus bilhetes: ${event}` : 'Os seus bilhetes',
    ),
    text: texts(
      'This link shows your tickets, and leads into the event.',
      'Dieser Link zeigt Ihre Tickets und führt zum Event.',
      'Ce lien affiche vos billets et mène à l’événement.',
      'Este enlace muestra tus entradas y lleva al evento.',
      'Este link mostra os seus bilhetes e leva ao evento.',
    ),
  }),
  // `tickets` is a finished list in one string. It opens the text and is the same in all
  // languages, while the full stop after it comes from the template. With the tickets “2 × Day”
  // and a total of 50, the English text begins “2 × Day. Total: €50.00.”
  order: (number: string, tickets: string, total: number) => {
    // `total` is in euros, not in cents, because the formatter does not divide: 50 becomes
    // “€50.00” in English and “50,00 €” in German. Portuguese needs the full `pt-PT`, as `pt`
    // alone follows the Brazilian way of writing amounts.
    const price = (locale: string) => new Intl.NumberFormat(locale, { style: 'currency', currency: 'EUR' }).format(total);
    return {
      subject: texts(
        `Your order ${number}`,
        `Ihre Bestellung ${number}`,
        `Votre commande ${number}`,
        `Tu pedido ${number}`,
        `A sua encomenda ${number}`,
      ),
      text: texts(
        `${tickets}. Total: ${price('en')}. Each ticket goes to its holder by e-mail.`,
        `${tickets}. Gesamt: ${price('de')}. Jedes Ticket geht per E-Mail an die Person, für die es ist.`,
        `${tickets}. Total : ${price('fr')}. Chaque billet est envoyé par e-mail à son titulaire.`,
        `${tickets}. Total: ${price('es')}. Cada entrada se envía por correo a su titular.`,
        `${tickets}. Total: ${price('pt-PT')}. Cada bilhete é enviado por e-mail ao seu titular.`,
      ),
    };
  },

  // An empty name of a session gives “Your session expects you.” This takes `||`, since `??` would
  // keep the empty string and leave the sentence without a subject. The substitutes have a capital
  // because they come first in the sentence.
  seat: (session: string) => ({
    subject: texts('You have a seat', 'Sie haben einen Platz', 'Vous avez une place', 'Tienes una plaza', 'Tem um lugar'),
    text: texts(
      `${session || 'Your session'} expects you.`,
      `${session || 'Ihre Session'} erwartet Sie.`,
      `${session || 'Votre session'} vous attend.`,
      `${session || 'Tu sesión'} te espera.`,
      `${session || 'A sua sessão'} espera por si.`,
    ),
  }),
  // The substitute for a missing name stands inside the quotation marks, so an empty `session`
  // gives “Your session” in quotes. Each language has its own marks, and the French ones need the
  // spaces within them. The name is in the text alone, so the subject is the same for every
  // session.
  sessionCancelled: (session: string) => ({
    subject: texts(
      'A session was cancelled',
      'Eine Session fällt aus',
      'Une session est annulée',
      'Se ha cancelado una sesión',
      'Uma sessão foi cancelada',
    ),
    text: texts(
      `“${session || 'Your session'}” does not take place.`,
      `„${session || 'Ihre Session'}“ findet nicht statt.`,
      `« ${session || 'Votre session'} » n’a pas lieu.`,
      `«${session || 'Tu sesión'}» no se celebra.`,
      `«${session || 'A sua sessão'}» não se realiza.`,
    ),
  }),
  // `when` arrives as finished text and is the same in all languages, whereas `place` is a key
  // whose words are looked up for each language. For “Opening”, “Monday 10:00” and `HYBRID`, the
  // English text is: “Opening” now takes place on Monday 10:00, on site and online. Without a
  // place, the time stands alone.
  sessionMoved: (session: string, when: string, place?: keyof typeof places) => {
    // The filter drops a missing place before the parts are joined, so no comma is left at the
    // end: “Monday 10:00” alone stays as it is, and with `ONLINE` it becomes “Monday 10:00,
    // online”. The key given in each sentence below has to match the language of that sentence,
    // which the types cannot check.
    const facts = (language: keyof SystemTexts) => [when, place && places[place][language]].filter(Boolean).join(', ');
    return {
      subject: texts(
        'A session has moved',
        'Eine Session wurde verlegt',
        'Une session a été déplacée',
        'Una sesión ha cambiado',
        'Uma sessão mudou',
      ),
      text: texts(
        `“${session || 'Your session'}” now takes place on ${facts('EN_US')}.`,
        `„${session || 'Ihre Session'}“ findet jetzt hier statt: ${facts('DE_DE')}.`,
        `« ${session || 'Votre session'} » a désormais lieu : ${facts('FR_FR')}.`,
        `«${session || 'Tu sesión'}» se celebra ahora: ${facts('ES_ES')}.`,
        `«${session || 'A sua sessão'}» realiza-se agora: ${facts('PT_PT')}.`,
      ),
    };
  },

  /** `when` the person has to come; not given to those who no longer have to. */
  contribution: (session: string, when?: string) => ({
    subject: texts(
      'A change on the programme',
      'Eine Änderung im Programm',
      'Un changement au programme',
      'Un cambio en el programa',
      'Uma alteração no programa',
    ),
    text: when
      ? texts(
          `You now contribute to “${session}”: ${when}.`,
          `Sie wirken jetzt an „${session}“ mit: ${when}.`,
          `Vous intervenez désormais dans « ${session} » : ${when}.`,
          `Ahora intervienes en «${session}»: ${when}.`,
          `Intervém agora em «${session}»: ${when}.`,
        )
      : texts(
          `You no longer contribute to “${session}”.`,
          `Sie wirken nicht mehr an „${session}“ mit.`,
          `Vous n’intervenez plus dans « ${session} ».`,
          `Ya no intervienes en «${session}».`,
          `Já não intervém em «${session}».`,
        ),
  }),

  /** The meeting may have no name, if it was booked. `facts`: when and where, if that is settled. */
  meeting: (person: string, meeting: string, isVote: boolean, facts: string) => ({
    subject: texts(
      `You are invited${meeting && `: ${meeting}`}`,
      `Sie sind eingeladen${meeting && `: ${meeting}`}`,
      `Vous avez une invitation${meeting && ` : ${meeting}`}`,
      `Tienes una invitación${meeting && `: ${meeting}`}`,
      `Tem um convite${meeting && `: ${meeting}`}`,
    ),
    text: texts(
      `${person || somebody.EN_US} wants to meet you${facts && `: ${facts}`}.${isVote ? ' Please vote on the time.' : ''}`,
      `${person || somebody.DE_DE} möchte Sie treffen${facts && `: ${facts}`}.${isVote ? ' Bitte stimmen Sie über die Zeit ab.' : ''}`,
      `${person || somebody.FR_FR} souhaite vous rencontrer${facts && ` : ${facts}`}.${isVote ? ' Merci de voter pour l’horaire.' : ''}`,
      `${person || somebody.ES_ES} quiere reunirse contigo${facts && `: ${facts}`}.${isVote ? ' Vota la hora, por favor.' : ''}`,
      `${person || somebody.PT_PT} quer reunir-se consigo${facts && `: ${facts}`}.${isVote ? ' Por favor, vote no horário.' : ''}`,
    ),
  }),
  /** Without facts, people vote on other times. */
  meetingMoved: (meeting: string, facts: string) => ({
    subject: texts(
      'A meeting has another time or place',
      'Ein Termin hat eine andere Zeit oder einen anderen Ort',
      'L’horaire ou le lieu d’un rendez-vous a changé',
      'Ha cambiado la hora o el lugar de una reunión',
      'A hora ou o local de uma reunião mudou',
    ),
    text: facts
      ? texts(
          `“${meeting || 'Your meeting'}” is now planned for: ${facts}.`,
          `„${meeting || 'Ihr Termin'}“ ist jetzt so geplant: ${facts}.`,
          `« ${meeting || 'Votre rendez-vous'} » est maintenant prévu ainsi : ${facts}.`,
          `«${meeting || 'Tu reunión'}» queda ahora así: ${facts}.`,
          `«${meeting || 'A sua reunião'}» fica agora assim: ${facts}.`,
        )
      : texts(
          `There are other times to choose from for “${meeting || 'your meeting'}”. Please vote.`,
          `Für „${meeting || 'Ihren Termin'}“ stehen andere Zeiten zur Wahl. Bitte stimmen Sie ab.`,
          `D’autres horaires sont proposés pour « ${meeting || 'votre rendez-vous'} ». Merci de voter.`,
          `Hay otras horas para elegir para «${meeting || 'tu reunión'}». Vota, por favor.`,
          `Há outros horários à escolha para «${meeting || 'a sua reunião'}». Por favor, vote.`,
        ),
  }),
  /** Whoever gets it is asked again. */
  meetingProposed: (meeting: string, facts: string) => ({
    subject: texts(
      'Another time is proposed for a meeting',
      'Für einen Termin wird eine andere Zeit vorgeschlagen',
      'Un autre horaire est proposé pour un rendez-vous',
      'Se propone otra hora para una reunión',
      'É proposta outra hora para uma reunião',
    ),
    text: texts(
      `Another time is proposed for “${meeting || 'your meeting'}”${facts && `: ${facts}`}. Please answer.`,
      `Für „${meeting || 'Ihren Termin'}“ wird eine andere Zeit vorgeschlagen${facts && `: ${facts}`}. Bitte antworten Sie.`,
      `Un autre horaire est proposé pour « ${meeting || 'votre rendez-vous'} »${facts && ` : ${facts}`}. Merci de répondre.`,
      `Se propone otra hora para «${meeting || 'tu reunión'}»${facts && `: ${facts}`}. Responde, por favor.`,
      `É proposta outra hora para «${meeting || 'a sua reunião'}»${facts && `: ${facts}`}. Por favor, responda.`,
    ),
  }),
  // `facts` must not be empty here. The colon before them is a fixed part of the sentence, unlike
  // in `meetingCancelled`, where it comes and goes with them. The name of the meeting may be empty
  // and is then replaced by words that can open the sentence.
  meetingSettled: (meeting: string, facts: string) => ({
    subject: texts(
      'The time of a meeting is fixed',
      'Die Zeit eines Termins steht fest',
      'L’horaire d’un rendez-vous est fixé',
      'Ya está fijada la hora de una reunión',
      'A hora de uma reunião está marcada',
    ),
    text: texts(
      `“${meeting || 'Your meeting'}” takes place: ${facts}.`,
      `„${meeting || 'Ihr Termin'}“ findet statt: ${facts}.`,
      `« ${meeting || 'Votre rendez-vous'} » a lieu : ${facts}.`,
      `«${meeting || 'Tu reunión'}» se celebra: ${facts}.`,
      `«${meeting || 'A sua reunião'}» realiza-se: ${facts}.`,
    ),
  }),
  // `facts` may be empty: `facts && …` then yields the empty string itself, which adds nothing,
  // and the sentence ends after “does not take place”. With “Monday 10:00” it ends in “does not
  // take place: Monday 10:00.” The colon is inside the condition for this reason, in French
  // together with the space before it.
  meetingCancelled: (meeting: string, facts: string) => ({
    subject: texts(
      'A meeting was cancelled',
      'Ein Termin fällt aus',
      'Un rendez-vous est annulé',
      'Se ha cancelado una reunión',
      'Uma reunião foi cancelada',
    ),
    text: texts(
      `“${meeting || 'Your meeting'}” does not take place${facts && `: ${facts}`}.`,
      `„${meeting || 'Ihr Termin'}“ findet nicht statt${facts && `: ${facts}`}.`,
      `« ${meeting || 'Votre rendez-vous'} » n’a pas lieu${facts && ` : ${facts}`}.`,
      `«${meeting || 'Tu reunión'}» no se celebra${facts && `: ${facts}`}.`,
      `«${meeting || 'A sua reunião'}» não se realiza${facts && `: ${facts}`}.`,
    ),
  }),
  // Needs `facts`, as the colon before them is fixed. The substitutes for a missing name are in
  // the middle of the sentence, so they have no capital in English, and in German they take the
  // case that “von” demands: “Ihrem Termin”, where other mails have “Ihr” or “Ihren”. One shared
  // substitute for all mails would therefore break the grammar.
  meetingWithoutSpot: (meeting: string, facts: string) => ({
    subject: texts(
      'A meeting has lost its meeting spot',
      'Ein Termin hat keinen Treffpunkt mehr',
      'Un rendez-vous n’a plus de point de rencontre',
      'Una reunión se ha quedado sin punto de encuentro',
      'Uma reunião ficou sem ponto de encontro',
    ),
    text: texts(
      `The meeting spot of “${meeting || 'your meeting'}” is no longer available: ${facts}. Please agree on another place.`,
      `Der Treffpunkt von „${meeting || 'Ihrem Termin'}“ ist nicht mehr verfügbar: ${facts}. Bitte machen Sie einen anderen Ort aus.`,
      `Le point de rencontre de « ${meeting || 'votre rendez-vous'} » n’est plus disponible : ${facts}. Merci de convenir d’un autre lieu.`,
      `El punto de encuentro de «${meeting || 'tu reunión'}» ya no está disponible: ${facts}. Acuerda otro lugar, por favor.`,
      `O ponto de encontro de «${meeting || 'a sua reunião'}» já não está disponível: ${facts}. Por favor, combine outro local.`,
    ),
  }),
  // Goes to whoever can assign staff, not to the person who declined. A meeting without a name is
  // thus “a meeting” here, where the mails to participants say “your meeting”. `facts` may be
  // empty, and the sentence then ends after “has declined”, before the request to assign somebody
  // else.
  meetingWithoutStaff: (meeting: string, facts: string) => ({
    subject: texts(
      'A meeting needs somebody else from your staff',
      'Ein Termin braucht jemand anderen aus Ihrem Team',
      'Un rendez-vous attend quelqu’un d’autre de votre équipe',
      'Una reunión necesita a otra persona de tu equipo',
      'Uma reunião precisa de outra pessoa da sua equipa',
    ),
    text: texts(
      `The staff member for “${meeting || 'a meeting'}” has declined${facts && `: ${facts}`}. Please assign somebody else.`,
      `Wer für „${meeting || 'einen Termin'}“ eingeteilt war, hat abgesagt${facts && `: ${facts}`}. Bitte teilen Sie jemand anderen ein.`,
      `La personne prévue pour « ${meeting || 'un rendez-vous'} » a décliné${facts && ` : ${facts}`}. Merci de désigner quelqu’un d’autre.`,
      `La persona asignada a «${meeting || 'una reunión'}» ha declinado${facts && `: ${facts}`}. Asigna a otra persona, por favor.`,
      `A pessoa designada para «${meeting || 'uma reunião'}» recusou${facts && `: ${facts}`}. Por favor, designe outra pessoa.`,
    ),
  }),
  // Only `person` may be empty, and “Somebody” then opens the sentence. `company` and `when` have
  // no substitute, and the colon is fixed, so both must have a value. An empty person and “Monday
  // 10:00” give a text that starts with “Somebody has booked a meeting with” and ends in “: Monday
  // 10:00.”
  boothMeeting: (person: string, company: string, when: string) => ({
    subject: texts(
      'Somebody wants to meet you',
      'Jemand möchte Sie treffen',
      'Quelqu’un souhaite vous rencontrer',
      'Alguien quiere reunirse contigo',
      'Alguém quer reunir-se consigo',
    ),
    text: texts(
      `${person || somebody.EN_US} has booked a meeting with ${company}: ${when}.`,
      `${person || somebody.DE_DE} hat einen Termin mit ${company} gebucht: ${when}.`,
      `${person || somebody.FR_FR} a réservé un rendez-vous avec ${company} : ${when}.`,
      `${person || somebody.ES_ES} ha reservado una reunión con ${company}: ${when}.`,
      `${person || somebody.PT_PT} reservou uma reunião com ${company}: ${when}.`,
    ),
  }),
  /** Asks an organiser to check what the agency says about the event. */
  announcedEvent: (agency: string, event: string) => ({
    subject: texts(
      `Is everything right about ${event}?`,
      `Stimmt alles zu ${event}?`,
      `Tout est-il exact pour ${event} ?`,
      `¿Es correcto todo sobre ${event}?`,
      `Está tudo certo sobre ${event}?`,
    ),
    text: texts(
      `${agency} announces ${event}. Please check the texts and the pictures, and correct what has changed.`,
      `${agency} kündigt ${event} an. Bitte prüfen Sie die Texte und Bilder, und korrigieren Sie, was sich geändert hat.`,
      `${agency} annonce ${event}. Merci de vérifier les textes et les images, et de corriger ce qui a changé.`,
      `${agency} anuncia ${event}. Revisa los textos y las imágenes, y corrige lo que haya cambiado.`,
      `${agency} anuncia ${event}. Por favor, verifique os textos e as imagens, e corrija o que mudou.`,
    ),
  }),
  // `person` needs a value, while an empty `company` becomes “your company”, in the form each
  // sentence requires. The reader answers on the company's page and not by replying, so the text
  // names the place; a change to the name of that section has to be repeated in the wording here.
  staff: (person: string, company: string) => ({
    subject: texts(
      'Do they work for you?',
      'Arbeitet diese Person bei Ihnen?',
      'Cette personne travaille-t-elle chez vous ?',
      '¿Trabaja contigo esta persona?',
      'Esta pessoa trabalha consigo?',
    ),
    text: texts(
      `Does ${person} work for ${company || 'your company'}? You can accept or decline this on its page, under “Staff”.`,
      `Arbeitet ${person} bei ${company || 'Ihrem Unternehmen'}? Auf dessen Seite können Sie das beim Team annehmen oder ablehnen.`,
      `Est-ce que ${person} travaille pour ${company || 'votre entreprise'} ? Vous pouvez l’accepter ou le refuser sur sa page, dans l’équipe.`,
      `¿Trabaja ${person} para ${company || 'tu empresa'}? Puedes aceptarlo o rechazarlo en su página, en el equipo.`,
      `${person} trabalha para ${company || 'a sua empresa'}? Pode aceitar ou recusar na página da empresa, na equipa.`,
    ),
  }),
  // Both arguments need a value, as neither has a substitute. The mail merely asks: the claim
  // takes effect when the reader enters the address in the speaker's form. That is why the text
  // gives the address in full, and not just the name of the person.
  speaker: (address: string, speaker: string) => ({
    subject: texts('Is this your speaker?', 'Ist das Ihr Speaker?', 'Est-ce votre intervenant ?', '¿Es tu ponente?', 'É o seu orador?'),
    text: texts(
      `${address} claims to be ${speaker}. If that is right, enter this address in the speaker's form.`,
      `${address} gibt an, ${speaker} zu sein. Wenn das stimmt, tragen Sie diese Adresse im Formular des Speakers ein.`,
      `${address} dit être ${speaker}. Si c’est exact, saisissez cette adresse dans le formulaire de l’intervenant.`,
      `${address} dice ser ${speaker}. Si es correcto, introduce esta dirección en el formulario del ponente.`,
      `${address} diz ser ${speaker}. Se for verdade, introduza este endereço no formulário do orador.`,
    ),
  }),
} satisfies Record<string, SystemMail | ((...values: never[]) => SystemMail)>;

/** In the language of its reader, in which its link opens as well. */
export function mailIn(locale: string | undefined, { subject, text }: SystemMail): Pick<Mail, 'subject' | 'text' | 'locale'> {
  // Compares with the languages that the subject really has, so the match must be exact: `DE_DE`
  // is kept, while `de`, a language without texts or no locale at all leads to `EN_US`. The type
  // in the callback turns the string that was found into a key, so that `subject` and `text` can
  // be read with it.
  const known = Object.keys(subject).find((it): it is keyof SystemTexts => it === locale) ?? 'EN_US';
  // One key serves both parts, so subject and text cannot differ in language. The locale returned
  // is the one used, not the one asked for: a reader with `IT_IT` gets English words and `EN_US`.
  // In contrast, `eventEmail` passes on the locale it was given.
  return { subject: subject[known], text: text[known], locale: known };
}
