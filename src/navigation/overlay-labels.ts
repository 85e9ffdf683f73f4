/** Prefixes of Ionic's events, with the accessible name for an overlay that has no heading. */
const NAMES = {
  ionActionSheet: 'Opções',
  ionAlert: 'Aviso',
  ionLoading: 'Aguarde',
  ionModal: 'Janela',
  ionPopover: 'Opções',
};

/** Gives every overlay an accessible name: the heading of the page in it, else the default of its kind. */
export function labelOverlays() {
  for (const [kind, usual] of Object.entries(NAMES)) {
    const name = ({ target }: Event) => {
      const overlay = target as HTMLElement;
      const dialog = (overlay.shadowRoot ?? overlay).querySelector('[role$=dialog]') ?? overlay;
      dialog.role ??= 'dialog';
      if (!dialog.hasAttribute('aria-labelledby')) {
        dialog.ariaLabel = overlay.querySelector('h1')?.textContent.trim() || usual;
      }
    };
    // The heading may not be rendered before the second event.
    document.addEventListener(`${kind}WillPresent`, name);
    document.addEventListener(`${kind}DidPresent`, name);
  }
}
