import { Component, input, output, signal } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { chevronForward, close } from 'ionicons/icons';
import { IconButton } from '../ui/icon-button';
import { FieldBox } from './field-box';
import { choose, sameValue } from './option';

/**
 * Shows what was chosen elsewhere; a tap opens the page or dialog that chooses.
 *
 *     <picked-field label="Unidade" [field]="pet.unit" [text]="pet.unit().value()?.identification" [pick]="pickUnit" />
 */
@Component({
  selector: 'picked-field',
  imports: [FieldBox, IconButton, IonIcon, IonInput],
  template: `
    <ion-input
      readonly
      aria-haspopup="dialog"
      [attr.aria-expanded]="picking()"
      [fieldBox]="field()"
      [label]="label()"
      [placeholder]="placeholder()"
      [value]="text() ?? ''"
      (click)="open($event)"
      (keydown.enter)="open($event)"
      (keydown.space)="open($event)"
    >
      @if (!field()().readonly()) {
        @if (text() && empty() !== undefined) {
          <icon-button
            slot="end"
            [label]="'Limpar ' + (label() ?? '')"
            [icon]="icons.close"
            (click)="take(empty())"
          />
        } @else if (icon()) {
          <ion-icon slot="end" [icon]="icon()" aria-hidden="true" />
        }
      }
      <ng-content />
    </ion-input>
  `,
  styleUrl: './box.css',
  styles: `
    :host ::ng-deep input {
      cursor: pointer;
    }
  `,
})
export class PickedField<Value> {
  readonly field = input.required<FieldTree<Value>>();
  /** How the value reads. */
  readonly text = input.required<string | null | undefined>();
  /** Lets the person choose; nothing leaves the field as it is. */
  readonly pick = input.required<() => Promise<NoInfer<Value> | undefined>>();
  /** Without one, the placeholder names the field. */
  readonly label = input<string>();
  readonly placeholder = input('Selecione');
  /** What the field holds when it is empty, such as null. With it, a button offers to empty the field. */
  readonly empty = input<NoInfer<Value>>();
  /** Drawing from ionicons/icons. */
  readonly icon = input(chevronForward);
  /** The person has chosen something else, or emptied the field. */
  readonly picked = output<Value>();

  protected readonly icons = { close };
  protected readonly picking = signal(false);

  protected async open(event: Event) {
    const state = this.field()();
    const onButton = event.composedPath().some(part => (part as Element).localName === 'ion-button');
    if (onButton || state.disabled() || state.readonly() || this.picking()) return;
    this.picking.set(true);
    this.take(await this.pick()().finally(() => this.picking.set(false)));
  }

  protected take(value: Value | undefined) {
    const before = this.field()().value();
    choose(this.field(), value);
    if (value !== undefined && !sameValue(value, before)) this.picked.emit(value);
  }
}
