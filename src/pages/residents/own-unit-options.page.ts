/*
 * Draws a small menu whose entries are functions handed in by whoever opens it. The component
 * doesn't know what they do: a tap closes the popover and then calls the function. The panic entry
 * also takes the current setting and the last person to change it, which are used for its wording
 * alone.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import type { User } from '../../models/user';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';

type Entry = (() => unknown) | undefined;

/** What can be done with the unit on show, beside the button that was tapped. An entry without its action is left out. */
@Component({
  selector: 'residence-options-popover',
  imports: [IonItem, IonList],
  template: `
    <ion-list lines="none">
      <ion-item button [detail]="false" (click)="dismissAndCall(addResidence())">
        Adicionar {{ customLabel() }}
      </ion-item>
      @if (showAccessHistoryModal(); as open) {
        <ion-item button [detail]="false" (click)="dismissAndCall(open)">Acessos de visitantes</ion-item>
      }
      @if (showHardwareEventsHistoryModal(); as open) {
        <ion-item button [detail]="false" (click)="dismissAndCall(open)">Acessos de moradores</ion-item>
      }
      @if (updatePanicEvent(); as update) {
        <ion-item button [detail]="false" (click)="dismissAndCall(update)">
          <div>
            {{ panicEventValue() ? 'Desativar' : 'Ativar' }} eventos de pânico
            @if (lastPanicEventUpdatedBy()?.fullName?.trim(); as name) {
              <small>Ultima alteração por: {{ name }}</small>
            }
          </div>
        </ion-item>
      }
    </ion-list>
  `,
  styles: `
    small {
      display: block;
      color: var(--quiet);
      font-size: var(--text-xs);
    }
  `,
})
export class ResidenceOptionsPopover {
  readonly panicEventValue = input(false);
  /**
   * Null, or a name that is blank after trimming, leaves out the small line under the panic entry.
   */
  readonly lastPanicEventUpdatedBy = input<User | null>(null);
  readonly addResidence = input<Entry>();
  readonly updatePanicEvent = input<Entry>();
  readonly showAccessHistoryModal = input<Entry>();
  readonly showHardwareEventsHistoryModal = input<Entry>();

  readonly page = thisPage();
  private readonly here = inject(Here);
  protected readonly customLabel = computed(() => this.here.label('residence'));

  /**
   * The popover has to be gone first: the action may open a page or a dialog of its own, which
   * would otherwise meet the open menu. Without an action this just closes the menu.
   */
  protected async dismissAndCall(action: Entry) {
    await this.page.close();
    await action?.();
  }
}
