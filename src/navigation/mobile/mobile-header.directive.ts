import { Directive, inject, input, type OnChanges, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { MobileHeaderButton } from './mobile-header-button';
import { MobileFacade, type MobileHeaderConfig, type MobileHeaderEvent } from './mobile.facade';

type Buttons<E> = readonly (MobileHeaderButton & { readonly event?: E })[];

/** The header of a screen on a phone, as part of its view. `E` is the screen's own event. */
export interface MobileHeader<E = never> extends Omit<MobileHeaderConfig, 'handleGoBackButton' | 'titleActionId'> {
  readonly leftButtons?: Buttons<E>;
  readonly rightButtons?: Buttons<E>;
  /** The back button emits this instead of going back. */
  readonly backEvent?: E;
  /** Makes the title a button that emits this. */
  readonly titleEvent?: E;
  readonly hidesTabBar?: boolean;
}

/**
 * Hands a screen's header to the frame of the phone, and emits the event of the button that is pressed. On a desktop it has no effect.
 *
 *     <ng-container [mobileHeader]="view.header" (action)="viewModel.handle($event)" />
 */
@Directive({ selector: '[mobileHeader]' })
export class MobileHeaderDirective<E> implements OnChanges {
  readonly mobileHeader = input.required<MobileHeader<E>>();
  readonly action = output<E>();

  private readonly frame = inject(MobileFacade);

  constructor() {
    this.frame.headerButtonClick.pipe(takeUntilDestroyed()).subscribe(({ type }) => {
      const event = this.eventOf(type);
      if (event) this.action.emit(event);
    });
  }

  ngOnChanges(): void {
    const { backEvent, titleEvent, hidesTabBar, ...header } = this.mobileHeader();
    this.frame.setLayout({ ...header, handleGoBackButton: !backEvent, titleActionId: titleEvent ? 'title' : undefined }, !hidesTabBar);
  }

  private eventOf(type: MobileHeaderEvent['type']): E | undefined {
    const { backEvent, titleEvent, leftButtons = [], rightButtons = [] } = this.mobileHeader();
    if (type === 'TITLE_CLICK') return titleEvent;
    if (type === 'goBack' && backEvent) return backEvent;
    return [...leftButtons, ...rightButtons].find(({ id }) => id === type)?.event;
  }
}
