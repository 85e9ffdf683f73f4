import { Component, computed, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { calendarOutline, homeOutline, informationCircleOutline, personOutline } from 'ionicons/icons';
import { Here } from '../../navigation/here';
import { formatDate } from '../../text/dates';

/** Who has or had a key, from which unit and when. A dash stands for what is not known. */
@Component({
  selector: 'key-holder',
  imports: [IonIcon],
  template: `
    @for (fact of facts(); track fact.icon) {
      <span><ion-icon [icon]="fact.icon" [attr.aria-label]="fact.label" />{{ fact.text || '-' }}</span>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 4px 16px;
      font-size: var(--text-s);
    }
    span {
      display: flex;
      gap: 6px;
      overflow-wrap: anywhere;
    }
    ion-icon {
      flex: none;
      width: 1.15em;
      height: 1lh;
      color: var(--quiet);
    }
  `,
})
export class KeyHolder {
  readonly unit = input<string>();
  readonly person = input.required<string>();
  readonly date = input.required<string>();
  /** Left out unless given. */
  readonly obs = input<string>();

  private readonly here = inject(Here);

  protected readonly facts = computed(() =>
    [
      { icon: homeOutline, label: this.here.label('residence', { capital: true }), text: this.unit() ?? '' },
      { icon: personOutline, label: 'Pessoa', text: this.person() },
      { icon: calendarOutline, label: 'Data', text: formatDate(this.date(), 'DD/MM/YY - HH:mm') },
      { icon: informationCircleOutline, label: 'Observação', text: this.obs() },
    ].filter(({ text }) => text !== undefined),
  );
}
