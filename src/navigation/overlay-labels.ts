/** Ionic's events, and what an overlay is called that has no heading. */
const NAMES = {
  ionActionSheet: 'Opções',
  ionAlert: 'Aviso',
  ionLoading: 'Aguarde',
  ionModal: 'Janela',
  ionPopover: 'Opções',
};

/** Gives every dialog a name for those who don't see it, whoever opens it: that of its page, else that of its kind. */
export function labelOverlays() {
  for (const [kind, usual] of Object.entries(NAMES)) {
    const name = ({ target }: Event) => {
      const overlay = target as HTMLElement;
      const dialog = (overlay.shadowRoot ?? overlay).querySelector('[role$=dialog]') ?? overlay;
      // Ionic's popover has no role.
      dialog.role ??= 'dialog';
      if (!dialog.hasAttribute('aria-labelledby')) {
        dialog.ariaLabel = overlay.querySelector('h1')?.textContent.trim() || usual;
      }
    };
    // A page may have drawn its heading only by the second.
    document.addEventListener(`${kind}WillPresent`, name);
    document.addEventListener(`${kind}DidPresent`, name);
  }
}
