import { Component, input, output, signal } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { chevronForward, close } from 'ionicons/icons';
import { IconButton } from '../ui/icon-button';
import { FieldBox } from './field-box';
import { choose } from './option';

/**
 * A form field whose value is selected on another page or in a dialog, which a tap on the field opens.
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
      [attr.aria-expanded]="isPicking()"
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
            (click)="select(empty())"
          />
        } @else if (icon()) {
          <ion-icon slot="end" [icon]="icon()" aria-hidden="true" />
        }
      }
      <ng-content />
    </ion-input>
  `,
  styleUrl: './field-buttons.css',
  styles: `
    :host ::ng-deep input {
      cursor: pointer;
    }
  `,
})
export class PickedField<Value> {
  readonly field = input.required<FieldTree<Value>>();
  /** The text that stands for the value. */
  readonly text = input.required<string | null | undefined>();
  /** Opens the page or dialog, and returns the selected value; undefined leaves the field unchanged. */
  readonly pick = input.required<() => Promise<NoInfer<Value> | undefined>>();
  /** Without a label, screen readers read the placeholder. */
  readonly label = input<string>();
  readonly placeholder = input('Selecione');
  /** The value of the empty field, such as null. If it is set, a button empties the field. */
  readonly empty = input<NoInfer<Value>>();
  /** From ionicons/icons. */
  readonly icon = input(chevronForward);
  /** The user has selected another value, or the same record anew, or emptied the field. */
  readonly picked = output<Value>();

  protected readonly icons = { close };
  protected readonly isPicking = signal(false);

  protected async open(event: Event) {
    const state = this.field()();
    const isOnButton = event.composedPath().some(part => (part as Element).localName === 'ion-button');
    if (isOnButton || state.disabled() || state.readonly() || this.isPicking()) return;
    this.isPicking.set(true);
    this.select(await this.pick()().finally(() => this.isPicking.set(false)));
  }

  protected select(value: Value | undefined) {
    const previous = this.field()().value();
    choose(this.field(), value);
    // A record that is picked again may hold more than before, such as a unit its people.
    if (value !== undefined && value !== previous) this.picked.emit(value);
  }
}
