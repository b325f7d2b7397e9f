/*
 * Checks the summary of admitted tickets and the helpers that change the excluded set, including
 * keys that the event no longer has.
 */
import { type TicketVisibility, ticketVisibility, withAllTickets, withTicket } from './ticket-visibility';

/**
 * Five kinds are enough to exceed the three that the summary names.
 */
const tickets = ['visitor', 'press', 'trade', 'crew', 'vip'].map((key) => ({ key, label: key.toUpperCase() }));

describe('the tickets that let people see a session', () => {
  it.each<[string[], TicketVisibility]>([
    [[], { kind: 'ALL' }],
    [['a kind that is gone'], { kind: 'ALL' }],
    [['press'], { kind: 'SOME', names: 'VISITOR, TRADE, CREW', others: 1 }],
    [['press', 'vip'], { kind: 'SOME', names: 'VISITOR, TRADE, CREW', others: 0 }],
    [['a kind that is gone', 'press', 'trade', 'crew', 'vip'], { kind: 'SOME', names: 'VISITOR', others: 0 }],
    [tickets.map(({ key }) => key), { kind: 'NONE' }],
  ])('are summed up without %j', (excluded, expected) => {
    // Without 'press' four kinds remain: three are named and one is counted in `others`.
    expect(ticketVisibility(tickets, new Set(excluded))).toEqual(expected);
  });

  it('are admitted and excluded one by one, or all at once', () => {
    // Starting from 'press', 'vip' is excluded and then 'press' admitted, which leaves 'vip'
    // alone.
    const excluded = withTicket(withTicket(new Set(['press']), 'vip', false), 'press', true);
    expect([...excluded]).toEqual(['vip']);
    const none = withAllTickets(tickets, excluded);
    expect([...none]).toEqual([]);
    // With nothing excluded, the same call turns round and excludes all five.
    expect([...withAllTickets(tickets, none)]).toEqual(['visitor', 'press', 'trade', 'crew', 'vip']);
  });
});
