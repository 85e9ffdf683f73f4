import { inject, Injectable } from '@angular/core';
import { isIosPlatform } from '../platform/platform';
import type { Controllers } from './create-controllers';
import { close } from './first-icons';
import { buttonsAtTheFoot } from './open-overlays';
import { OverlayControllers } from './overlay-controllers';
import type { PopoverMenuItem } from './popover-menu';

export interface AlertOptions {
  readonly title?: string;
  readonly subtitle?: string;
  /** Plain text; a line break is "\n". */
  readonly message?: string;
  /** Shows the title on red, for a serious failure. */
  readonly alarming?: boolean;
  /** "Ok" by default. */
  readonly button?: string;
}

export interface ConfirmOptions extends Omit<AlertOptions, 'button'> {
  readonly yes?: string;
  readonly no?: string;
  /** False if only its buttons may close it. */
  readonly closable?: boolean;
  /** "Yes" deletes, refuses or cancels something, so its button is red. */
  readonly destructive?: boolean;
}

/** A text field of an alert. */
interface TextBox {
  readonly value?: string;
  readonly placeholder?: string;
  /** 'decimal' returns the text as typed; read it with `parseNumber`. The browser's own number field drops commas. */
  readonly type?: 'text' | 'email' | 'password' | 'decimal' | 'tel' | 'textarea';
  readonly maxlength?: number;
}

export interface PromptOptions<Typed = string> extends ConfirmOptions, TextBox {
  /** Returns an error message for an invalid input. It is shown as a toast, and the dialog stays open. */
  readonly check?: (typed: Typed) => string | undefined;
  /** For what can't be undone: "yes" is enabled only after this phrase has been typed. */
  readonly phrase?: string;
}

export interface ToastOptions {
  /** 2 seconds by default; with 0 it stays until its button is tapped. */
  readonly duration?: number;
  readonly button?: string;
  readonly color?: 'success' | 'danger';
  /** Shows it at the top of the screen instead of the bottom. */
  readonly atTop?: boolean;
}

export interface PickOptions extends ConfirmOptions {
  /** Shown as a toast when "yes" is tapped without a selection; the dialog stays open. */
  readonly missingMessage?: string;
}

export interface Choice<T> {
  readonly text: string;
  readonly value: T;
  /** Called at once when it is tapped, before the sheet has closed. */
  readonly onTap?: () => void;
  readonly icon?: string;
  readonly destructive?: boolean;
}

export interface MenuAction extends Omit<PopoverMenuItem, 'detail'> {
  readonly icon?: string;
  /**
   * Calls it at once when tapped, not after the sheet has closed: an iPhone opens a file chooser, and a browser a
   * share sheet, only within a tap.
   */
  readonly inTap?: boolean;
}

/**
 * Alerts, confirmations, toasts and menus. Texts are shown as plain text, never as HTML, since they contain what
 * people typed.
 */
@Injectable({ providedIn: 'root' })
export class Dialogs {
  private readonly overlays = inject(OverlayControllers);
  /** The titles of the dialogs that are open now. */
  private readonly openTitles = new Set<string | undefined>();

  /** Shows a message and resolves once it is closed. */
  async alert(options: AlertOptions): Promise<void> {
    await this.acknowledge(options);
  }

  /** Shows a message that must be acknowledged; false if it was closed without its button. */
  async acknowledge({ button = 'Ok', ...options }: AlertOptions): Promise<boolean> {
    return (await this.open(options, { buttons: [{ text: button, role: 'yes' }] })).role === 'yes';
  }

  /** Resolves with true for yes, false for no, and undefined if it was closed without an answer. */
  async confirm({
    yes = 'Sim',
    no = 'Não',
    closable = true,
    ...options
  }: ConfirmOptions): Promise<boolean | undefined> {
    const answer = await this.once(options.title, () =>
      this.open(options, {
        backdropDismiss: closable,
        buttons: [
          { text: no, role: 'no' },
          { text: yes, role: 'yes', cssClass: yesClass(options) },
        ],
      }),
    );
    if (answer?.role === 'yes') return true;
    return answer?.role === 'no' ? false : undefined;
  }

  /** A confirmation with more answers than yes and no; undefined if none was chosen. */
  async decide<T>(options: AlertOptions, choices: readonly Choice<T>[]): Promise<T | undefined> {
    const answers = choices.map(({ text }, index) => ({ text, role: String(index) }));
    const buttons = [{ text: 'Cancelar', role: 'cancel' }, ...answers];
    const answer = await this.once(options.title, () => this.open(options, { buttons }));
    return choices[Number(answer?.role)]?.value;
  }

  /** Asks for a text; undefined if it was cancelled. With an empty `no` there is no cancel button. */
  async prompt({ check, ...prompt }: PromptOptions): Promise<string | undefined> {
    return (await this.promptSeveral({ ...prompt, check: ([text]) => check?.(text) }, [prompt]))?.[0];
  }

  /** Asks for several texts in one dialog. */
  async promptSeveral(
    { yes = 'Ok', no = 'Cancelar', check, phrase, ...prompt }: Omit<PromptOptions<string[]>, keyof TextBox>,
    boxes: readonly TextBox[],
  ): Promise<string[] | undefined> {
    const inputs = boxes.map(({ type, placeholder, value, maxlength }) => ({
      type: type === 'decimal' ? 'text' : type,
      placeholder,
      value,
      attributes: {
        'aria-label': placeholder,
        maxlength,
        inputmode: type === 'decimal' ? type : undefined,
        onInput: phrase ? unlockYes(phrase) : undefined,
      },
    }));
    const answer = await this.once(prompt.title, () =>
      this.open(prompt, {
        inputs,
        buttons: [
          ...(no ? [{ text: no, role: 'cancel' }] : []),
          {
            text: yes,
            role: 'yes',
            cssClass: yesClass(prompt),
            htmlAttributes: { disabled: !!phrase },
            handler: (typed: Record<number, string>) => this.mayClose(check?.(Object.values(typed)), 3000),
          },
        ],
      }),
    );
    return answer?.role === 'yes' ? Object.values(answer.data.values) : undefined;
  }

  /** A radio list to confirm; undefined if it was cancelled. */
  pick<T>(options: PickOptions, choices: readonly Choice<T>[], selectedValues?: T): Promise<T | undefined> {
    return this.select('radio', options, choices, [selectedValues]);
  }

  /** A checkbox list to confirm; undefined if it was cancelled. */
  pickMany<T>(
    options: ConfirmOptions,
    choices: readonly Choice<T>[],
    selectedValues: readonly T[],
  ): Promise<T[] | undefined> {
    return this.select('checkbox', options, choices, selectedValues);
  }

  async toast(message: string, { duration = 2000, button, color, atTop }: ToastOptions = {}): Promise<void> {
    const { toasts, toastIcons } = await this.overlays.load();
    const toast = await toasts.create({
      message,
      duration,
      buttons: button ? [button] : [],
      position: atTop ? 'top' : 'bottom',
      positionAnchor: atTop ? undefined : buttonsAtTheFoot(),
      cssClass: color,
      icon: color && toastIcons[color],
    });
    await toast.present();
  }

  /** An action sheet; undefined if nothing was chosen. */
  async choose<T>(
    title: string | undefined,
    choices: readonly Choice<T>[],
    no = 'Cancelar',
  ): Promise<T | undefined> {
    return this.once(title, async () => {
      const { sheets } = await this.overlays.load();
      const sheet = await sheets.create({
        header: title,
        buttons: [
          ...choices.map(({ text, icon, value, onTap, destructive }) => ({
            text,
            icon,
            handler: () => void onTap?.(),
            data: { value },
            role: destructive ? 'destructive' : undefined,
          })),
          // An icon aligns it with the other entries. On iOS "cancel" stands apart and has none.
          {
            text: no,
            role: 'cancel',
            icon: choices.some(({ icon }) => icon) && !isIosPlatform() ? close : undefined,
          },
        ],
      });
      await sheet.present();
      return (await sheet.onDidDismiss<{ value: T }>()).data?.value;
    });
  }

  /**
   * An action sheet whose entries act by themselves. The chosen one runs after the sheet has closed, unless it is
   * `inTap`.
   */
  async showActions(actions: readonly MenuAction[], title?: string, no?: string): Promise<void> {
    let result: unknown;
    const choices = actions
      .filter(({ shouldShow = true }) => shouldShow)
      .map(action => ({
        ...action,
        value: action,
        onTap: () => {
          // It can be tapped twice before the sheet closes.
          if (action.inTap) result ??= action.callback();
        },
      }));
    const chosen = await this.choose(title, choices, no);
    if (chosen && !chosen.inTap) result = chosen.callback();
    await result;
  }

  /** A popover menu beside the tapped control. The chosen entry runs after the menu has closed. */
  async showMenu(event: Event, popoverItems: readonly PopoverMenuItem[]): Promise<void> {
    const chosen = await this.once('menu', async () => {
      const { popovers, PopoverMenuComponent } = await this.overlays.load();
      const popover = await popovers.create({
        component: PopoverMenuComponent,
        componentProps: { popoverItems },
        event,
      });
      await popover.present();
      return (await popover.onDidDismiss<PopoverMenuItem>()).data;
    });
    await chosen?.callback();
  }

  /** Shows the loading overlay, and resolves with the function that closes it. */
  async showLoading(message?: string): Promise<() => Promise<void>> {
    return (await this.showProgress(message)).close;
  }

  /** Shows progress: in a loading overlay or, if it can be cancelled, in a toast with a cancel button. */
  async showProgress(message?: string, cancel?: () => void) {
    const { toasts, loadings } = await this.overlays.load();
    const overlay = cancel
      ? await toasts.create({
          message,
          position: 'bottom',
          buttons: [{ text: 'Cancelar', handler: cancel }],
        })
      : await loadings.create({ message });
    await overlay.present();
    return {
      update: (message: string) => void (overlay.message = message),
      close: async () => {
        // The back button may have closed it already.
        if (overlay.isConnected) await overlay.dismiss();
      },
    };
  }

  private async select(
    type: 'radio' | 'checkbox',
    { yes = 'Ok', no = 'Cancelar', missingMessage, ...options }: PickOptions,
    choices: readonly Choice<unknown>[],
    selectedValues: readonly unknown[],
  ) {
    const answer = await this.once(options.title, () =>
      this.open(options, {
        inputs: choices.map(({ text, value }) => ({
          type,
          label: text,
          value,
          checked: selectedValues.includes(value),
        })),
        buttons: [
          { text: no, role: 'cancel' },
          {
            text: yes,
            role: 'yes',
            handler: (selected: unknown) => this.mayClose(selected === undefined && missingMessage, 2000),
          },
        ],
      }),
    );
    return answer?.role === 'yes' ? answer.data.values : undefined;
  }

  /** Whether a dialog may close. If there is an error, it is shown instead. */
  private mayClose(error: string | false | undefined, duration: number) {
    if (error) void this.toast(error, { duration });
    return !error;
  }

  /** Ignores a second tap on the control that has opened the dialog. */
  private async once<T>(title: string | undefined, open: () => Promise<T>): Promise<T | undefined> {
    if (this.openTitles.has(title)) return undefined;
    this.openTitles.add(title);
    try {
      return await open();
    } finally {
      this.openTitles.delete(title);
    }
  }

  private async open(
    { title, subtitle, message, alarming }: AlertOptions,
    options: Parameters<Controllers['alerts']['create']>[0],
  ) {
    const { alerts } = await this.overlays.load();
    const alert = await alerts.create({
      header: title,
      subHeader: subtitle,
      message,
      cssClass: alarming ? 'alarming' : undefined,
      ...options,
    });
    await alert.present();
    return alert.onDidDismiss();
  }
}

const yesClass = ({ destructive }: ConfirmOptions) => (destructive ? 'destructive' : undefined);

/** Enables the "yes" button half a second after the phrase has been typed. */
function unlockYes(phrase: string) {
  let pause: ReturnType<typeof setTimeout>;
  return ({ target }: Event) => {
    const field = target as HTMLInputElement;
    const yes = field.closest('ion-alert')?.querySelector<HTMLButtonElement>('.alert-button-role-yes');
    if (!yes) return;
    yes.disabled = true;
    clearTimeout(pause);
    pause = setTimeout(() => (yes.disabled = field.value !== phrase), 500);
  };
}
