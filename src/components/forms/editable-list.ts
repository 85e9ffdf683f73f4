import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, contentChild, input, TemplateRef } from '@angular/core';
import { FieldState } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { add, close } from 'ionicons/icons';
import { IconButton } from '../icon-button';
import { PageSection } from '../pieces/page-section';

/**
 * A few entries of a form under their heading, each with a button that removes it.
 *
 *     <editable-list heading="Itens" empty="Nenhum item adicionado" [field]="area.checklist" [make]="askForItem" />
 *
 * An `<ng-template let-place>` inside it draws an entry in place of its text.
 */
@Component({
  selector: 'editable-list',
  imports: [IconButton, IonButton, IonIcon, NgTemplateOutlet, PageSection],
  template: `
    @let entries = field()().value();
    <page-section [heading]="heading()">
      @if (make(); as make) {
        <ion-button end fill="clear" (click)="add(make)">
          <ion-icon slot="start" [icon]="icons.add" aria-hidden="true" />
          Adicionar
        </ion-button>
      }
      @if (entries.length) {
        <ul [class.cluster]="chips()">
          @for (entry of entries; track $index) {
            @let words = text()(entry, $index);
            <li>
              @if (drawn(); as drawn) {
                <ng-container *ngTemplateOutlet="drawn; context: { $implicit: $index }" />
              } @else {
                <span>{{ words }}</span>
              }
              @if (!field()().readonly()) {
                <icon-button
                  color="danger"
                  [label]="'Remover ' + words"
                  [icon]="icons.close"
                  (click)="remove($index)"
                />
              }
            </li>
          }
        </ul>
      } @else {
        <p class="quiet small">{{ empty() }}</p>
      }
    </page-section>
  `,
  styleUrl: './editable-list.css',
  host: { role: 'group', '[attr.aria-label]': 'heading()' },
})
export class EditableList<Entry> {
  readonly field = input.required<() => Pick<FieldState<Entry[]>, 'value' | 'readonly'>>();
  readonly heading = input.required<string>();
  readonly empty = input.required<string>();
  readonly text = input<(entry: NoInfer<Entry>, place: number) => string>(String);
  /** Gives a new entry, or nothing when the person thinks better of it. Without it there is no button that adds. */
  readonly make = input<Make<NoInfer<Entry>>>();
  /** Short entries stand side by side. */
  readonly chips = input(false, { transform: booleanAttribute });

  protected readonly drawn = contentChild(TemplateRef);
  protected readonly icons = { add, close };

  protected async add(make: Make<Entry>) {
    const { value } = this.field()();
    const entry = await make(value());
    if (entry !== undefined) value.update(entries => [...entries, entry]);
  }

  protected remove(place: number) {
    this.field()().value.update(entries => entries.toSpliced(place, 1));
  }
}

type Make<Entry> = (others: readonly Entry[]) => Entry | undefined | Promise<Entry | undefined>;
