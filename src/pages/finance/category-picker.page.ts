/*
 * Lets the user search, add and remove the texts of the one list that `type` selects. `items`
 * holds the loaded list and `filteredItems` narrows it by the search text. Adding a text closes
 * the page with it as the result, while removing one keeps the page open and shows the list that
 * came back. Both changes go through `changeItems`, which sends a function on the list instead of
 * a finished list.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { add, pricetagsOutline, trashOutline } from 'ionicons/icons';
import { Loaded } from '../../components/lists/loaded';
import { recordPage } from '../../components/page-imports';
import { LongPressDirective } from '../../components/ui/long-press.directive';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import type { Step } from '../../services/http/timeout';
import { textsHolding } from '../../util/accents';
import { CustomParamService, type CustomParamType } from './custom-param.service';

/** Picks one text of a list that the condominium keeps, such as its categories. Texts can be added and removed here too. */
@Component({
  selector: 'custom-params-picker-page',
  templateUrl: './category-picker.page.html',
  imports: [recordPage, LongPressDirective],
})
export class CustomParamsPickerPage {
  readonly type = input.required<CustomParamType>();
  readonly title = input('Selecione um item');
  readonly page = thisPage<string>();

  private readonly here = inject(Here);
  private readonly params = inject(CustomParamService);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);

  protected readonly items = new Loaded({
    // A condominium that has no list of this type yet gets an empty one, so the value isn't
    // undefined as it is before loading.
    load: async () =>
      (await this.params.getCondoCustomParamByType(this.here.condoId, this.type()))?.values ?? [],
  });
  protected readonly searchTerm = signal('');
  protected readonly filteredItems = computed(
    () => this.items.value()?.filter(textsHolding(this.searchTerm())) ?? [],
  );
  protected readonly icons = { add, pricetagsOutline };

  protected async add(value: string) {
    const added = await this.actions.run({
      loading: true,
      // A text that is already there isn't added twice, but the page still closes with it once the
      // action succeeds. The comparison is exact: with "Luz" in the list, "Luz" changes nothing
      // and "luz" becomes a second entry.
      send: step => this.changeItems(step, items => (items.includes(value) ? items : [...items, value])),
      failure: { title: 'Ops...', message: 'Não foi possível adicionar este campo, tente novamente.' },
    });
    if (added) await this.page.close(value);
  }

  protected showActions(value: string) {
    return this.dialogs.showActions([
      { text: `Excluir ${value}`, icon: trashOutline, destructive: true, callback: () => this.remove(value) },
    ]);
  }

  private async remove(value: string) {
    const removed = await this.actions.run({
      confirm: {
        title: 'Exclusão de item',
        message: `Você deseja realmente exclluir o item ${value}?`,
        no: 'Cancelar',
        destructive: true,
      },
      loading: 'Excluindo...',
      send: step => this.changeItems(step, items => items.filter(item => item !== value)),
      successToast: { message: 'Item removido com sucesso', duration: 2500 },
      failure: { title: 'Ops...', message: 'Não foi possível excluir o item' },
    });
    // Without a result the list and the search stay as they were.
    if (!removed) return;
    this.items.set(removed.result);
    // The search probably matched the text just removed, so keeping it could leave the page
    // looking empty.
    this.searchTerm.set('');
  }

  private changeItems(step: Step, change: (items: string[]) => string[]) {
    return this.params.changeValues(step, this.here.condoId, this.type(), change);
  }
}
