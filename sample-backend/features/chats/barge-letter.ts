/*
 * Keeps one letter in two forms, plain text with asterisks around the bold words and HTML with
 * inline styles, both built once when the module loads. The wording is written out in each, so a
 * change to a shared sentence has to be made twice. The picture is linked by `cid:` and the id of
 * the photo, so it appears only where the mail carries a part with that content id.
 */
import { harbourPhoto } from '../files/files.data';

export const bargeLetterText = `Ahoy Ms Wintermoor,

the question that I hear most often at our booth is “And where do the bikes sleep?”. On deck, all forty of them, with a roof and a socket each. The timetable is attached.

Come aboard at *Quay 4*. There is coffee, and no lift.

Jonas Feldkamp
Norrvik`;

/**
 * Pairs of figure and caption for the HTML form only, one table cell each, in this order. The
 * fixed layout splits the row evenly, so a fourth pair would shrink the cells from a third to a
 * quarter. Both strings enter the markup unescaped, so `&` or `<` must be written as entities.
 */
const facts = [
  ['40', 'cargo bikes on deck'],
  ['6 km/h', 'and never a traffic jam'],
  ['4:10', 'first parcels ashore'],
];

/** The same email as its sender has designed it. */
export const bargeLetter = `
<div style="max-width: 600px; margin: 0 auto; background: #ffffff; border-radius: 12px; overflow: hidden">
  <div style="padding: 32px; background: #12394a; color: #ffffff">
    <p style="margin: 0 0 8px; color: #f4c95d; font-size: 13px; letter-spacing: 0.08em">NORRVIK · LETTER FROM THE QUAY</p>
    <h1 style="margin: 0; font: bold 32px/1.15 Georgia, serif">Forty bikes, one barge</h1>
  </div>
  <img src="cid:${harbourPhoto.id}" alt="The harbour in the evening" width="600" style="display: block; width: 100%; height: 240px; object-fit: cover">
  <div style="padding: 32px">
    <p>Ahoy Ms Wintermoor,</p>
    <p>the question that I hear most often at our booth is “And where do the bikes sleep?”. On deck, all forty of them, with a roof and a socket each. The timetable is attached.</p>
    <table role="presentation" style="width: 100%; margin: 24px 0; border-spacing: 8px 0; table-layout: fixed"><tr>${facts
      .map(
        ([number, text]) =>
          `<td style="padding: 16px 8px; border-radius: 8px; background: #eaf2f4; text-align: center; vertical-align: top"><b style="color: #12394a; font: bold 22px Georgia, serif">${number}</b><br><span style="font-size: 13px">${text}</span></td>`,
      )
      .join('')}</tr></table>
    <p>Come aboard at <b>Quay 4</b>. There is coffee, and no lift.</p>
    <p style="margin: 24px 0"><a href="https://norrvik.test" style="display: inline-block; padding: 12px 24px; border-radius: 24px; background: #f4c95d; color: #12394a; font-weight: bold; text-decoration: none">See the boat</a></p>
    <p style="margin: 0">Jonas Feldkamp<br><span style="color: #52605f">Barge Captain</span></p>
  </div>
</div>`;
