import { booleanAttribute, Component, computed, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { callOutline, idCardOutline, mailOutline } from 'ionicons/icons';
import { Contact } from '../../models/contact';
import { CPF_MASK, formatValue } from '../../text/documents';
import { formatPhone } from '../../text/phones';

/** What tells one contact from another, under its name: phone, e-mail and documents. */
@Component({
  selector: 'contact-details',
  imports: [IonIcon],
  template: `
    @for (line of lines(); track $index) {
      <div>
        <ion-icon [icon]="line.icon" aria-hidden="true" />
        <span>
          @if (line.label) {
            <span class="strong">{{ line.label }}:</span>
          }
          {{ line.text }}
        </span>
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
      color: var(--quiet);
      font-size: var(--text-s);
      line-height: 1.5;
      overflow-wrap: anywhere;
    }
    div {
      display: flex;
      gap: 8px;
    }
    ion-icon {
      flex: none;
      height: 1.5em;
    }
  `,
})
export class ContactDetails {
  readonly contact = input.required<Contact>();
  readonly withoutEmail = input(false, { transform: booleanAttribute });

  protected readonly lines = computed(() => {
    const { phone, email, ids } = this.contact();
    return [
      { icon: callOutline, label: '', text: formatPhone(phone) || 'Não informado' },
      ...(this.withoutEmail() ? [] : [{ icon: mailOutline, label: '', text: email || 'Não informado' }]),
      ...ids.map(({ type, typeLabel, number }) => ({
        icon: idCardOutline,
        label: typeLabel || type,
        text: (type === 'CPF' ? formatValue(CPF_MASK, number) : number) || 'Não registrado',
      })),
    ];
  });
}
