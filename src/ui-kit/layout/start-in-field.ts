import { LiveAnnouncer } from '@angular/cdk/a11y';
import { afterRenderEffect, computed, inject } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';

/**
 * Puts the cursor into the field in which a screen begins, as soon as it is there: not where a keyboard would open over the screen, nor
 * once the user types elsewhere. Needs an injection context.
 */
export function startInField(field: () => { focus(): void } | undefined): void {
  if (inject(DeviceDetectService).hasScreenKeyboard) return;
  const announcer = inject(LiveAnnouncer);
  const first = computed(field);
  afterRenderEffect({
    read: () => {
      const found = first();
      if (!found || document.activeElement?.closest('input, textarea, [role=dialog]')) return;
      // The heading of a new screen may have the focus, and would be interrupted.
      const heading = document.querySelector('h1')?.textContent.trim();
      if (heading) void announcer.announce(heading);
      found.focus();
    },
  });
}
