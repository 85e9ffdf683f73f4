/*
 * Shows a fixed error text with a retry button and passes the press on to the parent, which
 * decides how to start again.
 */
import { Component, output } from '@angular/core';
import { StateRow } from '../lists/state-row';

/** Shown instead of a camera that sends no picture, whatever the cause. */
@Component({
  selector: 'camera-error',
  imports: [StateRow],
  template: `<state-row retry [text]="text" (again)="again.emit()" />`,
  styles: `
    state-row {
      padding-block: 24px;
    }
  `,
})
export class CameraError {
  readonly again = output();

  /**
   * One string with a line break between the sentences, since the row takes a single text.
   */
  protected readonly text = [
    'Não foi possível obter a imagem da câmera...',
    'Isso geralmente acontece quando a câmera está configurada de forma errada ou está inacessível.',
    'Se o problema persistir procure o responsável pelas câmeras.',
  ].join('\n');
}
