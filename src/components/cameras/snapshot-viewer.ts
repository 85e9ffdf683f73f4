import { Component, effect, ElementRef, input, output, viewChild } from '@angular/core';
import { Camera } from '../../models/camera';
import { SnapshotRun } from './snapshots';
import { paint } from './watching';

/** Shows a camera that only sends still pictures, by requesting one after the other. */
@Component({
  selector: 'snapshot-viewer',
  template: `<canvas #canvas role="img" [attr.aria-label]="camera().name"></canvas>`,
  styleUrl: './viewer.css',
})
export class SnapshotViewer {
  readonly camera = input.required<Camera>();
  readonly handleSuccess = output();
  readonly handleError = output();

  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');

  constructor() {
    effect(onCleanup => {
      const run = new SnapshotRun(this.camera(), {
        show: picture => {
          paint(this.canvas().nativeElement, picture);
          this.handleSuccess.emit();
        },
        fail: () => this.handleError.emit(),
      });
      onCleanup(() => run.stop());
    });
  }
}
