import { afterNextRender, Component, DestroyRef, ElementRef, inject, input, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { add } from 'ionicons/icons';

/** Pixels of scrolling down that hide the button, and of scrolling up that bring it back. */
const DOWN = 30;
const UP = 10;

/** The round button at the foot of a list, out of the way while one scrolls down: `<add-button label="Criar aviso" (click)="create()" />` */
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
    :host(.away) {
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
  host: { '[class.away]': 'isAway()' },
})
export class AddButton {
  /** What it does, for those who don't see it. */
  readonly label = input.required<string>();
  readonly icon = input(add);

  protected readonly isAway = signal(false);

  constructor() {
    const element: HTMLElement = inject(ElementRef).nativeElement;
    const gone = new AbortController();
    inject(DestroyRef).onDestroy(() => gone.abort());
    // Whoever comes back to the page finds it there.
    const greet = ({ target }: Event) => (target as Node).contains(element) && this.isAway.set(false);
    addEventListener('ionViewWillEnter', greet, { capture: true, signal: gone.signal });
    afterNextRender(async () => {
      const scroller = await element.closest('ion-content')?.getScrollElement();
      let turnedAt = scroller?.scrollTop ?? 0;
      const follow = () => {
        // An iPhone scrolls past the start, and springs back.
        const top = Math.max(0, scroller!.scrollTop);
        if (top && top - turnedAt >= -UP && top - turnedAt <= DOWN) return;
        this.isAway.set(top > turnedAt);
        turnedAt = top;
      };
      // Listened to outside the template: each step of the scrolling would have the page drawn again.
      scroller?.addEventListener('scroll', follow, { passive: true, signal: gone.signal });
    });
  }
}
