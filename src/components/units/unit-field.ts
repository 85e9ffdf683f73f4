import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { homeOutline } from 'ionicons/icons';
import { withoutRepeats } from '../../models/read';
import type { Residence, Unit } from '../../models/residence';
import { Here } from '../../navigation/here';
import { choose } from '../forms/option';
import { PickedField } from '../forms/picked-field';
import { SelectField } from '../forms/select-field';
import { UnitPicker } from './unit-picker';

/**
 * The unit that something is for: `<unit-field removable [field]="ticket.residence" />`. Staff can pick any unit of the
 * condominium, and residents with several units one of theirs. Everybody else sees no field. The page sets the initial
 * value.
 */
@Component({
  selector: 'unit-field',
  imports: [IonButton, PickedField, SelectField],
  template: `
    @let name = label() ?? here.label('residence', { capital: true });
    @let unit = field()().value();
    @if (here.user().isStaff()) {
      <picked-field
        [placeholder]="placeholder()"
        [label]="name"
        [field]="field()"
        [text]="unit?.identification"
        [icon]="unit ? '' : icons.homeOutline"
        [pick]="pick"
      >
        @if (unit && removable()) {
          <ion-button slot="end" fill="clear" size="small" color="danger" (click)="set(null)"
            >Remover</ion-button
          >
        }
        @if (unit) {
          <ion-button slot="end" fill="clear" size="small" (click)="open()">Alterar</ion-button>
        }
      </picked-field>
    } @else if (offersOwn() && own().length > 1) {
      <select-field [label]="name" [field]="field()" [options]="own()" />
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    /* The buttons wrap under the unit's name if there is no room beside it. */
    :host ::ng-deep :is(.input-wrapper, .input-end) {
      flex-wrap: wrap;
      justify-content: end;
    }
    :host ::ng-deep .input-control {
      flex: 1 0 5rem;
    }
  `,
})
export class UnitField {
  readonly field = input.required<FieldTree<Unit | null>>();
  /** By default the condominium's word for a unit. */
  readonly label = input<string>();
  readonly placeholder = input('Clique aqui para selecionar');
  /** Lets staff clear the field. */
  readonly removable = input(false, { transform: booleanAttribute });
  /** False if residents can't change the unit that the page has set. */
  readonly offersOwn = input(true);
  /** One more unit for residents to choose, besides their own: the one that an edited record already has. */
  readonly besides = input<Residence | null>();

  protected readonly here = inject(Here);
  private readonly units = new UnitPicker();
  protected readonly icons = { homeOutline };
  protected readonly own = computed(() => {
    const user = this.here.user();
    const besides = this.besides();
    if (!user.isUser()) return [];
    const units = [...user.getResidences(), ...(besides ? [besides] : [])];
    return withoutRepeats(units).map(value => ({ value, text: value.identification }));
  });

  /** Opens the picker with all units. */
  async open() {
    this.set(await this.pick());
  }

  protected readonly pick = () => this.units.one();

  protected set(unit: Residence | null | undefined) {
    choose(this.field(), unit);
  }
}
