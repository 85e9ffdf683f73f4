import { booleanAttribute, Component, computed, inject, input, model, output } from '@angular/core';
import { chevronDown, createOutline, swapHorizontalOutline } from 'ionicons/icons';
import { CondoContact } from '../../models/contact';
import { GateOccurrence } from '../../models/occurrence';
import { sameId } from '../../models/read';
import { Dialogs } from '../../navigation/dialogs';
import { PageNavigator } from '../../navigation/page-navigator';
import type { PagedList } from '../lists/paged-list';
import { uiComponents } from '../page-imports';

const VISIBLE_AT_FIRST = 3;

/**
 * The visitors on a liberation's card at the gate. While the liberation is open, a tap on a visitor offers to register
 * an access.
 */
@Component({
  selector: 'liberation-visitors',
  imports: [uiComponents],
  template: `
    <div class="small quiet">Convidados:</div>
    @for (visitor of visibleVisitors(); track visitor._id) {
      <item-row
        [person]="visitor"
        [heading]="shortNames() ? visitor.shortFullName.trim() : undefined"
        [tappable]="liberation().isOpened()"
        (tap)="showOptions(visitor)"
      />
    }
    @if (visibleVisitors().length < liberation().condoContacts.length) {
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
      grid-template-columns: minmax(0, 1fr);
      gap: 4px;
    }
  `,
  // A tap on a visitor must not count as a tap on the card.
  host: { '(click)': '$event.stopPropagation()' },
})
export class LiberationVisitors {
  /** Its visitors must be populated with `VISITORS_FOR_THE_GATE`. */
  readonly liberation = input.required<GateOccurrence>();
  /** The list with the liberation. After an access it keeps its place. */
  readonly list = input.required<Pick<PagedList<GateOccurrence>, 'items' | 'refresh'>>();
  /** Shortens the visitors' names. */
  readonly shortNames = input(false, { transform: booleanAttribute });
  readonly expanded = model(false);
  /** A visitor has been edited: the list must be loaded again. */
  readonly edited = output();

  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);

  protected readonly icons = { chevronDown };
  protected readonly visibleVisitors = computed(() =>
    this.liberation().condoContacts.slice(0, this.expanded() ? Infinity : VISIBLE_AT_FIRST),
  );

  protected showOptions(contact: CondoContact) {
    // Loads the next page's code while the menu is open, because the visitor is waiting at the gate.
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
              visitorChanged: changed => this.refreshAllWith(changed),
              VIEW_CALLBACK: () => this.list().refresh(this.liberation()),
            }),
        },
        {
          text: 'Editar',
          icon: createOutline,
          callback: () =>
            this.pages.push('NewCondoContactPage', { contact, VIEW_CALLBACK: () => this.edited.emit() }),
        },
      ],
      contact.shortFullName,
    );
  }

  private refreshAllWith(visitor: CondoContact) {
    for (const liberation of this.list().items())
      if (liberation.condoContacts.some(each => sameId(each, visitor))) void this.list().refresh(liberation);
  }
}
