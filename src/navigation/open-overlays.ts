type Overlay = HTMLElement & {
  readonly backdropDismiss?: boolean;
  dismiss(data?: unknown, role?: string): Promise<boolean>;
};

/** `.full-screen` is a part of a page that fills the screen for a while, such as the enlarged text editor. */
const KINDS = 'ion-loading, ion-modal, ion-popover, ion-alert, ion-action-sheet, ion-picker, .full-screen';

/** The open overlays, the topmost last. */
export function openOverlays(kinds = KINDS): Overlay[] {
  return [...document.querySelectorAll<Overlay>(kinds)]
    .filter(overlay => !overlay.closest('.overlay-hidden, .ion-page-hidden'))
    .sort((one, other) => layer(one) - layer(other));
}

const layer = (overlay: Overlay) => Number(overlay.style.zIndex);

/**
 * Closes the topmost overlay, or a toast if there is no other; false if nothing is open. An alert that must be
 * answered stays.
 */
export async function closeTopOverlay(): Promise<boolean> {
  const top = openOverlays().pop() ?? openOverlays('ion-toast').pop();
  const mustBeAnswered = top?.matches('ion-alert') && !top.backdropDismiss;
  if (!mustBeAnswered) await top?.dismiss(undefined, 'backdrop');
  return !!top;
}

/** The footer or the add button of the visible page. Toasts are placed above it, so that it can still be tapped. */
export function buttonsAtTheFoot(): HTMLElement | undefined {
  const page = openOverlays('ion-modal').pop() ?? document.querySelector('ion-nav > :last-child');
  const found = page?.querySelectorAll<HTMLElement>('add-button, page-frame > .footer') ?? [];
  return [...found].find(({ offsetParent }) => offsetParent);
}
