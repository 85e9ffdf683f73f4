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
  /** A failure that must not be taken for good news: its title stands on red. */
  readonly alarming?: boolean;
  /** "Ok" unless told otherwise. */
  readonly button?: string;
}

export interface ConfirmOptions extends Omit<AlertOptions, 'button'> {
  readonly yes?: string;
  readonly no?: string;
  /** False when only the buttons may close it. */
  readonly closable?: boolean;
  /** Yes removes, refuses or cancels something: it is red. */
  readonly destructive?: boolean;
}

/** A box to type in. */
interface Box {
  readonly value?: string;
  readonly placeholder?: string;
  /** Of a number, as it was typed: `parseNumber` reads it. The browser's own box for numbers drops commas. */
  readonly type?: 'text' | 'email' | 'password' | 'decimal' | 'tel' | 'textarea';
  readonly maxlength?: number;
}

export interface PromptOptions<Typed = string> extends ConfirmOptions, Box {
  /** What is wrong with the text typed; while there is something, it is told and the dialog stays. */
  readonly check?: (typed: Typed) => string | undefined;
  /** For what can't be undone: only whoever types these very words can say yes. */
  readonly phrase?: string;
}

export interface ToastOptions {
  /** Two seconds unless told otherwise; with 0 it stays until its button is tapped. */
  readonly duration?: number;
  readonly button?: string;
  readonly color?: 'success' | 'danger';
  /** At the top of the screen, where its bottom is in use. */
  readonly above?: boolean;
}

export interface PickOptions extends ConfirmOptions {
  /** Told to whoever says yes without a choice; the dialog stays then. */
  readonly unanswered?: string;
}

export interface Choice<T> {
  readonly text: string;
  readonly value: T;
  /** Runs within the tap that takes it. */
  readonly taken?: () => void;
  readonly icon?: string;
  readonly destructive?: boolean;
}

export interface MenuAction extends Omit<PopoverMenuItem, 'detail'> {
  readonly icon?: string;
  /** Does it within the tap: once the sheet is gone, an iPhone opens no chooser of files, nor a browser a share sheet. */
  readonly inTap?: boolean;
}

/** Everything that is said or asked over a page. Texts are never markup: names that people typed stand in them. */
@Injectable({ providedIn: 'root' })
export class Dialogs {
  private readonly overlays = inject(OverlayControllers);
  /** The titles of the questions that stand open. */
  private readonly asking = new Set<string | undefined>();

  /** Tells something and waits until it is closed. */
  async alert(notice: AlertOptions): Promise<void> {
    await this.acknowledge(notice);
  }

  /** Tells something before it happens; false when it was closed without its button. */
  async acknowledge({ button = 'Ok', ...notice }: AlertOptions): Promise<boolean> {
    return (await this.open(notice, { buttons: [{ text: button, role: 'yes' }] })).role === 'yes';
  }

  /** True for yes, false for no, undefined when it was closed without an answer. */
  async confirm({
    yes = 'Sim',
    no = 'Não',
    closable = true,
    ...notice
  }: ConfirmOptions): Promise<boolean | undefined> {
    const answer = await this.once(notice.title, () =>
      this.open(notice, {
        backdropDismiss: closable,
        buttons: [
          { text: no, role: 'no' },
          { text: yes, role: 'yes', cssClass: colourOf(notice) },
        ],
      }),
    );
    return answer?.role === 'yes' ? true : answer?.role === 'no' ? false : undefined;
  }

  /** A question with more answers than yes and no; undefined when none was taken. */
  async decide<T>(notice: AlertOptions, choices: readonly Choice<T>[]): Promise<T | undefined> {
    const answers = choices.map(({ text }, place) => ({ text, role: String(place) }));
    const buttons = [{ text: 'Cancelar', role: 'cancel' }, ...answers];
    const answer = await this.once(notice.title, () => this.open(notice, { buttons }));
    return choices[Number(answer?.role)]?.value;
  }

  /** Asks for a text; undefined when none was given. With an empty `no` it has one button only. */
  async prompt({ check, ...prompt }: PromptOptions): Promise<string | undefined> {
    return (await this.promptSeveral({ ...prompt, check: ([text]) => check?.(text) }, [prompt]))?.[0];
  }

  /** Asks for a text in each of the boxes. */
  async promptSeveral(
    { yes = 'Ok', no = 'Cancelar', check, phrase, ...prompt }: Omit<PromptOptions<string[]>, keyof Box>,
    boxes: readonly Box[],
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
            cssClass: colourOf(prompt),
            htmlAttributes: { disabled: !!phrase },
            handler: (typed: Record<number, string>) => this.lets(check?.(Object.values(typed)), 3000),
          },
        ],
      }),
    );
    return answer?.role === 'yes' ? Object.values(answer.data.values) : undefined;
  }

  /** Asks for one of a few things, to be ticked and confirmed; undefined when none was. */
  pick<T>(question: PickOptions, choices: readonly Choice<T>[], ticked?: T): Promise<T | undefined> {
    return this.tick('radio', question, choices, [ticked]);
  }

  /** The same for any number of them. */
  pickMany<T>(
    question: ConfirmOptions,
    choices: readonly Choice<T>[],
    ticked: readonly T[],
  ): Promise<T[] | undefined> {
    return this.tick('checkbox', question, choices, ticked);
  }

  /** Says something in passing. */
  async toast(message: string, { duration = 2000, button, color, above }: ToastOptions = {}): Promise<void> {
    const { toasts, toastIcons } = await this.overlays.load();
    const toast = await toasts.create({
      message,
      duration,
      buttons: button ? [button] : [],
      position: above ? 'top' : 'bottom',
      positionAnchor: above ? undefined : buttonsAtTheFoot(),
      cssClass: color,
      icon: color && toastIcons[color],
    });
    await toast.present();
  }

  /** Offers a list of choices from the bottom of the screen; undefined when none was taken. */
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
          ...choices.map(({ text, icon, value, taken, destructive }) => ({
            text,
            icon,
            handler: () => void taken?.(),
            data: { value },
            role: destructive ? 'destructive' : undefined,
          })),
          // Lined up with the others; Apple's sheets set it apart instead.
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

  /** Offers what can be done with a record, and does what was taken once the sheet is gone. */
  async showActions(actions: readonly MenuAction[], title?: string, no?: string): Promise<void> {
    let done: unknown;
    const choices = actions
      .filter(({ shouldShow = true }) => shouldShow)
      .map(action => {
        const run = () => (done = action.callback());
        return { ...action, ...(action.inTap ? { value: undefined, taken: run } : { value: run }) };
      });
    (await this.choose(title, choices, no))?.();
    await done;
  }

  /** A short list of actions beside the control that was tapped; runs the one taken once the list is gone. */
  async showMenu(event: Event, popoverItems: readonly PopoverMenuItem[]): Promise<void> {
    const { popovers, PopoverMenuComponent } = await this.overlays.load();
    const popover = await popovers.create({
      component: PopoverMenuComponent,
      componentProps: { popoverItems },
      event,
    });
    await popover.present();
    const { data } = await popover.onDidDismiss<PopoverMenuItem>();
    await data?.callback();
  }

  /** Covers the screen until the function it gives is called; resolves once it covers. */
  async showLoading(message?: string): Promise<() => Promise<void>> {
    return (await this.showProgress(message)).close;
  }

  /** Tells how far something has come: over the screen, or, where the person may end it, at its bottom. */
  async showProgress(message?: string, cancel?: () => void) {
    const { toasts, loadings } = await this.overlays.load();
    const notice = cancel
      ? await toasts.create({
          message,
          position: 'bottom',
          buttons: [{ text: 'Cancelar', handler: cancel }],
        })
      : await loadings.create({ message });
    await notice.present();
    return {
      tell: (now: string) => void (notice.message = now),
      close: async () => {
        // Somebody may have closed it with the back button.
        if (notice.isConnected) await notice.dismiss();
      },
    };
  }

  private async tick(
    type: 'radio' | 'checkbox',
    { yes = 'Ok', no = 'Cancelar', unanswered, ...notice }: PickOptions,
    choices: readonly Choice<unknown>[],
    ticked: readonly unknown[],
  ) {
    const answer = await this.once(notice.title, () =>
      this.open(notice, {
        inputs: choices.map(({ text, value }) => ({
          type,
          label: text,
          value,
          checked: ticked.includes(value),
        })),
        buttons: [
          { text: no, role: 'cancel' },
          {
            text: yes,
            role: 'yes',
            handler: (taken: unknown) => this.lets(taken === undefined && unanswered, 2000),
          },
        ],
      }),
    );
    return answer?.role === 'yes' ? answer.data.values : undefined;
  }

  /** Whether a dialog may close: while something is wrong with the answer, that is told instead. */
  private lets(wrong: string | false | undefined, duration: number) {
    if (wrong) void this.toast(wrong, { duration });
    return !wrong;
  }

  /** A second tap on the same control asks nothing more. */
  private async once<T>(title: string | undefined, ask: () => Promise<T>): Promise<T | undefined> {
    if (this.asking.has(title)) return undefined;
    this.asking.add(title);
    try {
      return await ask();
    } finally {
      this.asking.delete(title);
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

const colourOf = ({ destructive }: ConfirmOptions) => (destructive ? 'destructive' : undefined);

/** The button waits for a pause in the typing. */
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
