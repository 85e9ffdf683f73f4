import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { cloudOfflineOutline, fileTrayOutline, refresh } from 'ionicons/icons';
import { PageSection } from '../ui/page-section';

/** The usual texts. */
export const LOADING = 'Carregando dados\nPor favor aguarde';
export const FAILED = 'Não foi possível carregar os dados.';

/**
 * Shown in place of missing content: it is empty, loading (`busy`) or has failed to load (`retry`). Inside a `page-section`
 * it is a slim row. Its own content is shown below the text.
 */
@Component({
  selector: 'state-row',
  imports: [IonButton, IonIcon, IonSpinner],
  template: `
    <div class="illustration" aria-hidden="true">
      <svg viewBox="0 0 220 88">
        <path d="M14 88V52h24v36zm28 0V24h32v64zm104 0V14h30v74zm34 0V44h26v44zM0 86h220v2H0z" />
        <path
          class="windows"
          d="M20 59h4v5h-4zm8 0h4v5h-4zm-8 11h4v5h-4zm30-38h5v6h-5zm11 0h5v6h-5zM50 45h5v6h-5zm0 13h5v6h-5zm11 0h5v6h-5zm-11 13h5v6h-5zm103-49h5v6h-5zm11 0h5v6h-5zm-11 13h5v6h-5zm11 13h5v6h-5zm-11 13h5v6h-5zm11 0h5v6h-5zm22-9h5v5h-5zm9 11h5v5h-5z"
        />
        <path class="lit" d="M61 45h5v6h-5zm103-10h5v6h-5zm31 17h5v5h-5z" />
      </svg>
      <span>
        @if (busy()) {
          <ion-spinner name="crescent" />
        } @else {
          <ion-icon [icon]="retry() ? icons.cloudOfflineOutline : (icon() ?? icons.fileTrayOutline)" />
        }
      </span>
    </div>
    <div class="text" [attr.role]="busy() ? 'status' : retry() ? 'alert' : null">
      @for (line of lines(); track $index) {
        <p>{{ line }}</p>
      }
    </div>
    @if (retry()) {
      <ion-button fill="outline" size="small">
        <ion-icon slot="start" [icon]="icons.refresh" aria-hidden="true" />
        Tentar novamente
      </ion-button>
    }
    <ng-content />
  `,
  styleUrl: './state-row.css',
  host: {
    '[class.busy]': 'busy()',
    '[class.failed]': 'retry()',
    '[class.slim]': 'slim() || pinned() || isInSection',
    '[class.pinned]': 'pinned()',
    // The whole row can be tapped, not only the button: some texts ask for that.
    '(click)': 'retry() ? again.emit() : undefined',
  },
})
export class StateRow {
  /** The lines after a line break are shown smaller. */
  readonly text = input.required<string>();
  /** From ionicons/icons. */
  readonly icon = input<string>();
  /** Shows a spinner. */
  readonly busy = input(false, { transform: booleanAttribute });
  /** Shows the button "Tentar novamente". */
  readonly retry = input(false, { transform: booleanAttribute });
  /** A single row with a small icon. */
  readonly slim = input(false, { transform: booleanAttribute });
  /** Shown above existing content, and stays visible while that is scrolled. */
  readonly pinned = input(false);
  /** The user wants to try again. */
  readonly again = output();

  protected readonly isInSection = !!inject(PageSection, { optional: true });
  protected readonly lines = computed(() => this.text().split('\n'));
  protected readonly icons = { cloudOfflineOutline, fileTrayOutline, refresh };
}
