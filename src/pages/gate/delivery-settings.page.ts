import { Component, inject, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { must } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { defaultMessage } from './default-message';

/** Edits the description that new deliveries start with on this phone. */
@Component({
  selector: 'gate-delivery-config-page',
  imports: [formPage],
  template: `
    <form-frame
      heading="Configuração de encomendas"
      [form]="message"
      [disabled]="message().invalid()"
      (send)="save()"
    >
      <textarea-field
        label="Descrição padrão para retirada*"
        placeholder="Insira um texto padrão para retirada de encomendas"
        [rows]="5"
        [field]="message"
      >
        <clear-button name="descrição" [field]="message" />
      </textarea-field>
      @if (!message().value()) {
        <note-box>
          Obs: Caso nenhuma descrição seja informada, o sistema usará a seguinte descrição como padrão:
          <div class="strong">{{ builtIn(here.condo()) }}</div>
        </note-box>
      }
    </form-frame>
  `,
})
export class GateDeliveryConfig {
  private readonly page = thisPage();
  protected readonly here = inject(Here);
  private readonly actions = inject(Actions);

  protected readonly builtIn = defaultMessage.builtIn;
  protected readonly message = form(signal(''), path => {
    must(path, text => !text || text.length >= 3, '* A descrição deve ter 3 caracteres ou mais.');
  });

  constructor() {
    defaultMessage.stored(this.here.condo()).then(
      stored => this.message().value.update(typed => typed || stored),
      () => undefined,
    );
  }

  protected async save() {
    const saved = await this.actions.run({
      loading: 'Atualizando...',
      send: () => defaultMessage.store(this.here.condo(), this.message().value().trim()),
      failure: { title: 'Ops...', message: 'Não foi possível salvar a descrição padrão. Tente novamente.' },
    });
    if (saved) await this.page.close();
  }
}
