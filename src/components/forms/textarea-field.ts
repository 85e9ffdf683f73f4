import { Component, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { FieldBox } from './field-box';

/** A text of several lines; the box grows and shrinks with it, and scrolls once it has its greatest height. */
@Component({
  selector: 'textarea-field',
  imports: [FieldBox, IonTextarea],
  template: `
    <ion-textarea
      autoGrow
      autocapitalize="sentences"
      [spellcheck]="true"
      [fieldBox]="field()"
      [label]="label()"
      [placeholder]="placeholder()"
      [rows]="rows()"
      [maxlength]="maxlength()"
      [counter]="!!maxlength()"
      [style.--greatest-height]="maxHeight()"
      [value]="field()().value()"
      (ionInput)="field()().controlValue.set($event.detail.value ?? '')"
    />
    <!-- Beside the box, which would take a button inside for a part of its name. -->
    <ng-content select="clear-button" />
  `,
  styles: `
    :host {
      position: relative;
      display: block;
    }
    :host:has(clear-button) ion-textarea {
      --padding-end: 48px !important;
    }
    :host ::ng-deep clear-button {
      position: absolute;
      top: 4px;
      right: 4px;
      z-index: 3;
    }
    :host ::ng-deep .native-wrapper {
      max-height: var(--greatest-height);
      overflow-y: auto;
    }
  `,
})
export class TextareaField {
  readonly field = input.required<FieldTree<string>>();
  /** Without one, the placeholder names the field. */
  readonly label = input<string>();
  readonly placeholder = input('');
  /** The height of an empty box. */
  readonly rows = input(2);
  readonly maxlength = input<number>();
  readonly maxHeight = input('30vh');
}
