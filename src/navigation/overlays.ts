type Overlay = HTMLElement & { dismiss(data?: unknown, role?: string): Promise<boolean> };

const KINDS = 'ion-loading, ion-modal, ion-popover, ion-alert, ion-action-sheet, ion-picker, ion-toast';

/** The open overlay that lies over all others of its kind. */
export function topOverlay(kinds = KINDS): Overlay | undefined {
  return [...document.querySelectorAll<Overlay>(kinds)]
    .filter(overlay => !overlay.matches('.overlay-hidden'))
    .sort((one, other) => layer(one) - layer(other))
    .pop();
}

const layer = (overlay: Overlay) => Number(overlay.style.zIndex);

/** Closes what lies on top; false where nothing is open. */
export async function closeTopOverlay(): Promise<boolean> {
  const top = topOverlay();
  await top?.dismiss(undefined, 'backdrop');
  return !!top;
}
