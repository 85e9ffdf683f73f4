import { Component, input } from '@angular/core';
import { Camera } from '../../models/camera';
import { CameraFrame } from './camera-frame';
import { SnapshotViewer } from './snapshot-viewer';
import { DahuaRtspCameraViewerComponent } from './stream-viewer';

/** Connects to a camera directly, by its protocol. Shows nothing for plain RTSP, which a web view can't use. */
@Component({
  selector: 'app-view-camera',
  imports: [CameraFrame, DahuaRtspCameraViewerComponent, SnapshotViewer],
  template: `
    @let protocol = camera().protocol;
    @if (protocol === 'HTTP' || protocol === 'DAHUA_WEBSOCKET') {
      <camera-frame #frame>
        @if (frame.isOn() && protocol === 'HTTP') {
          <snapshot-viewer
            [camera]="camera()"
            (handleSuccess)="frame.status.set('SUCCESS')"
            (handleError)="frame.status.set('ERROR')"
          />
        } @else if (frame.isOn()) {
          <app-dahua-rtsp-camera-viewer
            [camera]="camera()"
            (handleSuccess)="frame.status.set('SUCCESS')"
            (handleError)="frame.status.set('ERROR')"
          />
        }
      </camera-frame>
    }
  `,
})
export class ViewCameraComponent {
  readonly camera = input.required<Camera>();
}
