type Overlay = HTMLElement & {
  readonly backdropDismiss?: boolean;
  dismiss(data?: unknown, role?: string): Promise<boolean>;
};

/** The last is any part of a page that fills the screen for a while. */
const KINDS = 'ion-loading, ion-modal, ion-popover, ion-alert, ion-action-sheet, ion-picker, .full-screen';

/** Those that are open, from the lowest to the one that lies over all others. */
export function openOverlays(kinds = KINDS): Overlay[] {
  return [...document.querySelectorAll<Overlay>(kinds)]
    .filter(overlay => !overlay.closest('.overlay-hidden, .ion-page-hidden'))
    .sort((one, other) => layer(one) - layer(other));
}

const layer = (overlay: Overlay) => Number(overlay.style.zIndex);

/**
 * Closes what lies on top, a toast only where there is nothing else; false where nothing is open. A question that must
 * be answered stays.
 */
export async function closeTopOverlay(): Promise<boolean> {
  const top = openOverlays().pop() ?? openOverlays('ion-toast').pop();
  const mustBeAnswered = top?.matches('ion-alert') && !top.backdropDismiss;
  if (!mustBeAnswered) await top?.dismiss(undefined, 'backdrop');
  return !!top;
}

/** The footer or the round button of the page on show: a toast stands above it, so that it can still be tapped. */
export function buttonsAtTheFoot(): HTMLElement | undefined {
  const page = openOverlays('ion-modal').pop() ?? document.querySelector('ion-nav > :last-child');
  const found = page?.querySelectorAll<HTMLElement>('add-button, page-frame > .footer') ?? [];
  return [...found].find(({ offsetParent }) => offsetParent);
}
