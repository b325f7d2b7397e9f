import { Injectable } from '@angular/core';
import { Params } from '@angular/router';
import { ViewState } from '@core/view-model/view-state';
import { Observable } from 'rxjs';
import { Checkout, emptyCheckout, Holder, Purchaser } from './checkout';

/** The basket of each event, with who buys and who gets the tickets. It survives a page load. */
@Injectable({ providedIn: 'root' })
export class CheckoutService {
  private readonly checkouts = new Map<string, ViewState<Checkout>>();

  /** Emits at once. */
  checkout(orgId: string): Observable<Checkout> {
    return this.stateOf(orgId);
  }

  add(orgId: string, ticketCategoryId: string, quantity: number): void {
    const { items } = this.stateOf(orgId).value;
    this.stateOf(orgId).update({ items: [...items, ...Array.from({ length: quantity }, () => ({ ticketCategoryId }))] });
  }

  /** Removes the last ticket of the category. */
  remove(orgId: string, ticketCategoryId: string): void {
    const { items } = this.stateOf(orgId).value;
    const last = items.findLastIndex((it) => it.ticketCategoryId === ticketCategoryId);
    this.stateOf(orgId).update({ items: items.filter((_, i) => i !== last) });
  }

  /** Puts the tickets into the basket that the query of the shop's address names, as in `?threeDays=2`, once. */
  preselect(_orgId: string, _query: Params): void {
    // follows
  }

  updatePurchaser(orgId: string, purchaser: Purchaser): void {
    this.stateOf(orgId).update({ purchaser });
  }

  /** `index` is that of the ticket among the items. */
  updateHolder(orgId: string, index: number, holder: Holder): void {
    const { items } = this.stateOf(orgId).value;
    this.stateOf(orgId).update({ items: items.map((it, i) => (i === index ? { ...it, holder } : it)) });
  }

  acceptTerms(orgId: string, isTermsAccepted: boolean): void {
    this.stateOf(orgId).update({ isTermsAccepted });
  }

  /** Asks for the payment, unless the tickets are free, and orders them. Call it only when the forms are valid. */
  order(_orgId: string): void {
    // follows
  }

  /** Call it when the buyer leaves the shop: after a success, the next visit begins with an empty basket. */
  leave(orgId: string): void {
    if (this.stateOf(orgId).value.order.status === 'SUCCESS') this.stateOf(orgId).next(emptyCheckout);
  }

  private stateOf(orgId: string): ViewState<Checkout> {
    const state = this.checkouts.get(orgId) ?? new ViewState(emptyCheckout);
    this.checkouts.set(orgId, state);
    return state;
  }
}
