import { readFileSync } from 'node:fs';
import type { FastifyInstance } from 'fastify';
import { exhibitorRows } from '../features/exhibitors/exhibitors.rows';
import { accountRows, peopleRows } from '../features/people/people.rows';
import { plan, type PlanId, planOf } from '../features/map/plan';
import { siteStyle } from '../features/map/site';
import { productRows, serviceRows } from '../features/products/products.rows';
import { generatedExhibitor, generatedProduct } from '../large-world';
import { pick } from '../world/words';
import { cover } from '../world/pictures/covers';
import { companySign, eventLogo, wordMark } from '../world/pictures/logos';
import { portrait } from '../world/pictures/portraits';
import { productPicture } from '../world/pictures/product-picture';

/** The pictures are generated on request, and never change. A browser that has one shows it also without a connection. */
export function servePictures(app: FastifyInstance): void {
  const serve = (url: string, draw: (id: string, browser?: string) => string) =>
    app.get<{ Params: { id: string } }>(url, ({ params, headers }, reply) =>
      reply.type('image/svg+xml').header('cache-control', 'public, max-age=3600').send(draw(params.id, headers['user-agent'])),
    );

  serve('/sample/pictures/:id(^\\d+$)/cover.svg', (number) => cover(Number(number)));
  serve('/sample/pictures/:id(^\\d+$)/logo.svg', (number) => eventLogo(Number(number)));
  serve('/sample/pictures/:id/company.svg', companyLogo);
  serve('/sample/pictures/:id/product.svg', pictureOfProduct);
  serve('/sample/pictures/:id/portrait.svg', portraitOf);
  serve('/api/v1/avatar/:id', avatarOf);
  serve('/sample/plans/:id.svg', (id) => plan(id in planOf ? (id as PlanId) : 'ground'));
  app.get('/sample/map-style.json', () => siteStyle);
}

function exhibitorRow(vendorId: string) {
  return exhibitorRows[vendorId] ?? generatedExhibitor(numberOf(vendorId));
}

/** Wants to become an exhibitor. */
const weserbote: Pick<(typeof exhibitorRows)[string], 'name' | 'logo'> = { name: 'Weserbote', logo: ['tiles', '#1B5E7B'] };

/** Safari takes a picture that fills its box for twice as wide as high, so it gets one that is a square everywhere. */
function companyLogo(vendorId: string, browser = ''): string {
  const { name, logo } = vendorId === 'weserbote' ? weserbote : exhibitorRow(vendorId);
  return /AppleWebKit(?!.*Chrom)/.test(browser) ? companySign(...logo) : wordMark(name, ...logo);
}

/** In the colour of its exhibitor. */
function pictureOfProduct(productId: string): string {
  const { symbol, vendorId } = productRows[productId] ?? serviceRows[productId] ?? generatedProduct(numberOf(productId));
  return productPicture(symbol, exhibitorRow(vendorId).logo[1]);
}

const anybody = readFileSync(new URL('../../public/people/anybody.svg', import.meta.url), 'utf8');

/** What others see of an account without a picture. Only the people of the sample have a face: newcomers would get that of somebody else. */
function avatarOf(accountId: string): string {
  return accountId in accountRows || /^person\d+$/.test(accountId) ? portraitOf(accountId) : anybody;
}

/** A generated person looks like the hand-written person with the same first name. */
function portraitOf(id: string): string {
  const number = numberOf(id);
  const [, look] = accountRows[id] ?? pick(Object.values(peopleRows), number);
  return portrait(look, number);
}

/** 7 for "person7"; for any other id a number that is always the same. */
function numberOf(id: string): number {
  const digits = /^[a-z]+(\d{1,6})$/.exec(id)?.[1];
  return digits ? Number(digits) : [...id].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) % 9_973, 0);
}
