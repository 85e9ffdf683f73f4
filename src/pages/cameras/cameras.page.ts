/*
 * Lists the cameras of the current condominium and opens the tapped one. The detail page receives
 * the same camera object that the row shows, so it needs no request for the record.
 */
import { Component, inject } from '@angular/core';
import { videocamOutline } from 'ionicons/icons';
import { PagedList } from '../../components/lists/paged-list';
import { listPage } from '../../components/page-imports';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { CameraService } from '../../services/camera.service';

/** The condominium's cameras. */
@Component({
  selector: 'cameras-page',
  imports: [listPage],
  template: `
    <list-frame
      heading="Câmeras"
      loading=""
      empty="Não há câmeras cadastradas"
      error="Não foi possível obter os dados das câmeras..."
      pullable="false"
      [icon]="icons.videocamOutline"
    >
      <item-row
        *row="let camera of list"
        tappable
        [heading]="camera.name"
        [icon]="icons.videocamOutline"
        (tap)="pages.push('CameraDetailPage', { camera })"
      />
    </list-frame>
  `,
})
export class CamerasPage {
  private readonly here = inject(Here);
  private readonly cameras = inject(CameraService);
  protected readonly pages = inject(PageNavigator);

  protected readonly icons = { videocamOutline };
  /**
   * One request brings all cameras: `load` takes no page arguments, and with an infinite size no
   * answer counts as a full page that another might follow.
   */
  protected readonly list = new PagedList({
    size: Infinity,
    timeoutMs: 15_000,
    load: () => this.cameras.get(this.here.condoId),
  });
}
