import { booleanAttribute, Component, computed, inject, input, model, output } from '@angular/core';
import { chevronDown, createOutline, swapHorizontalOutline } from 'ionicons/icons';
import { CondoContact } from '../../models/contact';
import { GateOccurrence } from '../../models/occurrence';
import { Dialogs } from '../../navigation/dialogs';
import { PageNavigator } from '../../navigation/page-navigator';
import { uiComponents } from '../page-imports';

const FIRST_FEW = 3;

/** A liberation's visitors on the gate's card of it. While it is open, a tap on one leads to the entry or exit. */
@Component({
  selector: 'liberation-visitors',
  imports: [uiComponents],
  template: `
    <div class="small quiet">Convidados:</div>
    @for (visitor of shown(); track visitor._id) {
      <item-row
        [person]="visitor"
        [heading]="shortNames() ? visitor.shortFullName.trim() : undefined"
        [tappable]="liberation().isOpened()"
        (tap)="offer(visitor)"
      />
    }
    @if (shown().length < liberation().condoContacts.length) {
      <ion-button fill="clear" size="small" expand="block" (click)="expanded.set(true)">
        Ver mais
        <ion-icon slot="end" [icon]="icons.chevronDown" aria-hidden="true" />
      </ion-button>
    }
  `,
  styles: `
    :host {
      --name-weight: 500;
      display: grid;
      gap: 4px;
    }
  `,
  // No tap in here is one on the card.
  host: { '(click)': '$event.stopPropagation()' },
})
export class LiberationVisitors {
  /** Its visitors populated with `VISITORS_FOR_THE_GATE`. */
  readonly liberation = input.required<GateOccurrence>();
  /** In a list that shortens them. */
  readonly shortNames = input(false, { transform: booleanAttribute });
  readonly expanded = model(false);
  /** A visitor's record has changed: time to load the list anew. */
  readonly edited = output();

  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);

  protected readonly icons = { chevronDown };
  protected readonly shown = computed(() =>
    this.liberation().condoContacts.slice(0, this.expanded() ? Infinity : FIRST_FEW),
  );

  protected offer(contact: CondoContact) {
    const edited = () => this.edited.emit();
    // Somebody is waiting at the gate.
    this.pages.preload('GateNewAccessPage');
    return this.dialogs.showActions(
      [
        {
          text: 'Criar acesso',
          icon: swapHorizontalOutline,
          callback: () =>
            this.pages.push('GateNewAccessPage', {
              contact,
              occurrence: this.liberation(),
              visitorChanged: edited,
            }),
        },
        {
          text: 'Editar',
          icon: createOutline,
          callback: () => this.pages.push('NewCondoContactPage', { contact, VIEW_CALLBACK: edited }),
        },
      ],
      contact.shortFullName,
    );
  }
}
