import { typedFields } from '@core/leaving/typed-text';
import { RejectType, type UIRouter } from '@uirouter/angular';

/** Opens the screen of a tab. If that is open already, it scrolls to its top, where its search is. */
export async function openTab({ transitionService }: UIRouter, open: () => Promise<unknown>): Promise<void> {
  const { href } = location;
  let hasArrived = false;
  const hooks = [
    transitionService.onSuccess({}, () => void (hasArrived = true)),
    transitionService.onError({}, (transition) => void (hasArrived ||= transition.error().type === RejectType.IGNORED)),
  ];
  await open().finally(() => hooks.forEach((forget) => forget()));
  // Whoever has typed something may have chosen to stay with it.
  if (!hasArrived || location.href !== href || typedFields().length) return;
  for (const element of document.querySelectorAll('main *')) if (element.scrollTop > 0) element.scrollTop = 0;
}
