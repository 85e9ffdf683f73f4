import { afterNextRender, Component, DestroyRef, ElementRef, inject, input, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { add } from 'ionicons/icons';

/** How many pixels the user has to scroll down to hide the button, and up to show it again. */
const HIDE_DISTANCE = 30;
const SHOW_DISTANCE = 10;

/** The round button at the bottom of a list, hidden while the user scrolls down: `<add-button label="Criar aviso" (click)="create()" />` */
@Component({
  selector: 'add-button',
  imports: [IonIcon],
  template: `
    <button type="button" class="bare" [attr.aria-label]="label()">
      <ion-icon [icon]="icon()" aria-hidden="true" />
    </button>
  `,
  styles: `
    :host {
      position: absolute;
      right: var(--gutter);
      bottom: calc(16px + var(--foot));
      z-index: 5;
      transition:
        scale 0.2s,
        visibility 0.2s;
    }
    :host(.hidden) {
      visibility: hidden;
      scale: 0;
    }
    button {
      display: grid;
      place-items: center;
      width: 56px;
      height: 56px;
      border-radius: 50%;
      background: var(--brand);
      box-shadow: 0 4px 12px rgb(0 0 0 / 25%);
      color: var(--on-brand);
      font-size: 28px;
    }
    button:active {
      background: var(--ion-color-secondary-shade);
    }
  `,
  host: { '[class.hidden]': 'isHidden()' },
})
export class AddButton {
  /** What it does, for screen readers. */
  readonly label = input.required<string>();
  readonly icon = input(add);

  protected readonly isHidden = signal(false);

  constructor() {
    const element: HTMLElement = inject(ElementRef).nativeElement;
    const destroyed = new AbortController();
    const { signal } = destroyed;
    inject(DestroyRef).onDestroy(() => destroyed.abort());
    // Show the button whenever the user comes back to the page.
    const showOnEnter = ({ target }: Event) => {
      if ((target as Node).contains(element)) this.isHidden.set(false);
    };
    addEventListener('ionViewWillEnter', showOnEnter, { capture: true, signal });
    afterNextRender(async () => {
      const scroller = await element.closest('ion-content')?.getScrollElement();
      if (!scroller) return;
      let lastTop = scroller.scrollTop;
      const onScroll = () => {
        // On an iPhone it is negative for a moment, when the page bounces at its start.
        const top = Math.max(0, scroller.scrollTop);
        const distance = top - lastTop;
        if (top > 0 && distance >= -SHOW_DISTANCE && distance <= HIDE_DISTANCE) return;
        this.isHidden.set(distance > 0);
        lastTop = top;
      };
      // Not in the template, where each scroll event would start a change detection.
      scroller.addEventListener('scroll', onScroll, { passive: true, signal });
    });
  }
}
