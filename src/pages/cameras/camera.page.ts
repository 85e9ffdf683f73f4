/*
 * Chooses the viewer by the camera's manufacturer. For 'MONUV' the stream player exists only while
 * the frame is on, so switching it off destroys the player and ends its loading. The player's
 * outputs set the status of the frame around it.
 */
import { Component, input } from '@angular/core';
import { CameraFrame } from '../../components/cameras/camera-frame';
import { ViewCameraComponent } from '../../components/cameras/view-camera';
import { plainPage } from '../../components/page-imports';
import { Camera } from '../../models/camera';
import { HlsViewer } from './hls-viewer';

/** Shows the live picture of one camera. */
@Component({
  selector: 'camera-detail-page',
  imports: [plainPage, CameraFrame, HlsViewer, ViewCameraComponent],
  template: `
    <page-frame flush [heading]="camera().name">
      @if (camera().manufacturer === 'MONUV') {
        <camera-frame #frame>
          @if (frame.isOn()) {
            <hls-viewer
              [camera]="camera()"
              (handleSuccess)="frame.status.set('SUCCESS')"
              (handleError)="frame.status.set('ERROR')"
            />
          }
        </camera-frame>
      } @else {
        <app-view-camera [camera]="camera()" />
      }
    </page-frame>
  `,
})
export class CameraDetailPage {
  /**
   * The empty default lets the template read a name and a manufacturer even if no camera is
   * passed.
   */
  readonly camera = input(new Camera());
}
