import { Component, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addCircle, close } from 'ionicons/icons';
import { Mask } from '../../text/masks';
import { IconButton } from '../icon-button';
import { TextField } from './text-field';

/** Short texts that have been added, and the next one while it is typed. Rules about one go on `typed`. */
export interface Tags {
  added: string[];
  typed: string;
}

/** What was typed and not added is meant too: a form adds it before it sends. */
export function addTyped(tags: FieldTree<Tags>) {
  tags().value.update(({ added, typed }) => ({ added: typed ? [...added, typed] : added, typed: '' }));
}

/**
 * Keywords or codes, added one by one; a tap on one removes it. What it holds stands inside the empty box.
 *
 *     <tags-field label="Palavras-chave" placeholder="Adicione uma palavra chave." [field]="parcel.tags" />
 */
@Component({
  selector: 'tags-field',
  imports: [IconButton, IonIcon, TextField],
  template: `
    @let tags = field();
    <h2>
      {{ label() }}&ngsp;<span class="small quiet">{{ note() }}</span>
    </h2>
    <div class="cluster">
      @for (tag of tags.added().value(); track $index) {
        <button type="button" class="bare" (click)="remove($index)">
          <span class="unseen">Remover</span>&ngsp;<span
            >{{ numbered() ? $index + 1 + ' - ' : '' }}{{ tag }}</span
          >
          <ion-icon [icon]="icons.close" aria-hidden="true" />
        </button>
      }
    </div>
    <text-field
      [field]="tags.typed"
      [placeholder]="placeholder()"
      [maxlength]="maxlength()"
      [mask]="mask()"
      (keydown.enter)="$event.preventDefault(); add()"
    >
      <span slot="end">
        @if (tags.typed().value()) {
          <!-- The phone's keyboard stays open for the next one. -->
          <icon-button
            label="Adicionar"
            [icon]="icons.addCircle"
            (mousedown)="$event.preventDefault()"
            (click)="add()"
          />
        } @else {
          <ng-content />
        }
      </span>
    </text-field>
  `,
  styles: `
    h2 {
      margin: 8px 4px -4px;
    }
    h2 span {
      font-weight: 400;
    }
    .cluster:empty {
      display: none;
    }
    button {
      position: relative;
      display: flex;
      align-items: center;
      gap: 8px;
      min-height: 44px;
      padding: 4px 12px 4px 16px;
      border-radius: 22px;
      background: var(--brand-soft);
      overflow-wrap: anywhere;
    }
    button ion-icon {
      flex: none;
    }
  `,
  host: { class: 'stack' },
})
export class TagsField {
  readonly field = input.required<FieldTree<Tags>>();
  readonly label = input.required<string>();
  /** In small print after the label. */
  readonly note = input('');
  readonly placeholder = input.required<string>();
  /** "1 - ", "2 - " before each. */
  readonly numbered = input(false);
  readonly maxlength = input<number>();
  readonly mask = input<Mask>();

  protected readonly icons = { addCircle, close };

  protected add() {
    const typed = this.field().typed();
    if (typed.invalid()) return typed.markAsTouched();
    addTyped(this.field());
    typed.reset();
  }

  protected remove(place: number) {
    this.field()
      .added()
      .value.update(added => added.toSpliced(place, 1));
  }
}
