import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { ellipsisVertical, settingsOutline } from 'ionicons/icons';
import { Household } from '../../components/household/household';
import { UnitHousehold } from '../../components/household/unit-household';
import { plainPage } from '../../components/page-imports';
import { removalConfirmation } from '../../components/units/unit-changes';
import { sameId, withChanges } from '../../models/read';
import type { Residence } from '../../models/residence';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { thisPage } from '../../navigation/this-page';
import { personAt } from '../../services/queries';
import { ResidenceService } from '../../services/residence.service';
import { UserService } from '../../services/user.service';
import { ResidencePeople } from './residence-people';
import { UnitEmptying } from './unit-emptying';
import { unitFacts } from './unit-facts';

/** `condoResidenceAttributes` holds what a person is called in the unit, such as "Inquilino". */
const PERSON_WITH_LABEL = 'firstName lastName picture condoResidenceAttributes';
const UNIT_QUERY = {
  $populate: [
    personAt('users', PERSON_WITH_LABEL),
    personAt('requesters'),
    personAt('voter', PERSON_WITH_LABEL),
    'documents',
  ],
};

/** One unit as the administration sees it. Until it has loaded, the page shows what the list knows of it. */
@Component({
  selector: 'condo-residence-details-page',
  imports: [plainPage, ResidencePeople, UnitHousehold],
  template: `
    <page-frame [heading]="unit().identification">
      <icon-button end label="Configurações" [icon]="icons.settingsOutline" (click)="openResidenceConfig()" />
      <icon-button end label="Opções" [icon]="icons.ellipsisVertical" (click)="openPopover($event)" />
      @if (facts().length) {
        <div class="box">
          <div class="pair">
            @for (fact of facts(); track $index) {
              <value-row [label]="fact[0]" [value]="fact[1] || ' '" />
            }
          </div>
        </div>
      }
      <residence-people [(residence)]="unit" [refetch]="refetchPeople" />
      <unit-household
        vehiclesBeforePets
        error="Não foi possível obter os detalhes desta(e) {{
          'residence' | customLabel
        }}, clique no botão abaixo para tentar novamente."
        [residence]="unit()"
        [household]="household"
      />
    </page-frame>
  `,
  styles: `
    /* Two in a row, unless a value is too long for that. */
    value-row {
      flex: auto;
      align-items: start;
      min-width: calc(50% - 6px);
    }
  `,
})
export class CondoResidenceDetailsPage {
  readonly residence = input.required<Residence>();

  readonly page = thisPage();
  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);
  private readonly users = inject(UserService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);

  protected readonly unit = linkedSignal(this.residence);
  protected readonly facts = computed(() => unitFacts(this.unit()));
  protected readonly household = new Household({
    change: (_, change) => this.unit.update(unit => withChanges(unit, change(unit))),
    fetch: () => this.getResidence(),
  });
  private readonly emptying = new UnitEmptying(this.unit, this.household);
  protected readonly icons = { ellipsisVertical, settingsOutline };

  ionViewWillEnter() {
    void this.household.load(this.unit()._id);
  }

  /** Managers may have joined or left the unit here: then the other pages need their new units. */
  ionViewWillLeave() {
    const user = this.here.user();
    const belongsHere = this.unit().isUser(user) || this.unit().isOwner(user);
    const isListed = user.getResidences().some(own => sameId(own, this.unit()));
    if (belongsHere !== isListed) this.users.refreshUser().catch(() => undefined);
  }

  /** Replaces only the people: the reply may be older than a document that was uploaded meanwhile. */
  protected readonly refetchPeople = async () => {
    const { voter, users, requesters } = await this.getResidence();
    this.unit.update(unit => withChanges(unit, { voter, users, requesters }));
  };

  protected async openResidenceConfig() {
    const params = await this.pages.openModal('ModalResidenceConfig', { residence: this.unit() });
    if (params) this.unit.update(unit => withChanges(unit, { params }));
  }

  protected openPopover(event: Event) {
    const unit = this.here.label('residence');
    return this.dialogs.showMenu(event, [
      { text: `Esvaziar ${unit}`, destructive: true, callback: () => this.emptying.run() },
      { text: `Excluir ${unit}`, destructive: true, callback: () => this.deleteResidence() },
    ]);
  }

  private async deleteResidence() {
    const unit = this.here.label('residence');
    const { _id, identification } = this.unit();
    const deleted = await this.actions.run({
      confirm: removalConfirmation(
        `Remover ${unit}`,
        `Você realmente deseja excluir a(o) ${unit} ${identification} permanentemente?`,
      ),
      loading: 'Excluindo...',
      timeoutMs: 30_000,
      send: () => this.residences.deleteResidenceFromCondo(this.here.condoId, _id),
      failure: { toast: `Não foi possível excluir a ${unit}. Tente novamente!` },
    });
    if (!deleted) return;
    this.unit.update(unit => withChanges(unit, { users: [], voter: null }));
    await this.page.close();
  }

  private getResidence() {
    return this.residences.getResidenceById(this.here.condoId, this.unit()._id, UNIT_QUERY);
  }
}
