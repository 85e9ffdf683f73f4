/*
 * Holds the search term as a signal from which the matching features are computed, so typing and
 * speech share one path: both only have to set the term. Choosing a result clears the term and
 * opens the page, or offers a unit first where the page needs one.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { ban, close, mic, searchOutline } from 'ionicons/icons';
import { CustomLabelPipe } from '../../components/text/pipes';
import { noUnitToReportFrom, UnitOffer } from '../../components/units/unit-offer';
import { Dialogs } from '../../navigation/dialogs';
import { PageNavigator } from '../../navigation/page-navigator';
import type { PageName } from '../../navigation/page-table';
import { isIosPlatform } from '../../platform/platform';
import { listen } from '../../platform/speech';
import { findFeatures } from './global-search-features';
import { currentViewer } from './viewer';

/** Finds pages of the app by words that are typed or spoken. */
@Component({
  selector: 'global-search',
  templateUrl: './global-search.html',
  styleUrl: './global-search.css',
  imports: [IonIcon, CustomLabelPipe],
})
export class GlobalSearchComponent {
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly unitOffer = new UnitOffer();

  private readonly viewer = currentViewer();
  protected readonly searchTerm = signal('');
  protected readonly isListening = signal(false);
  /**
   * Empty while there is no viewer or no term; otherwise recomputed when either changes.
   */
  protected readonly features = computed(() => {
    const viewer = this.viewer();
    return viewer && this.searchTerm() ? findFeatures(this.searchTerm(), viewer) : [];
  });
  protected readonly examples = computed(() => {
    // Without a viewer both are undefined, so neither role check passes and no examples are shown.
    const { user, condo } = this.viewer() ?? {};
    const lists = [condo?.label('resident', { plural: true }), condo?.label('residence', { plural: true })];
    return [
      ...(user?.isManager() ? ['Criar ocorrência', ...lists.map(label => `Lista de ${label}`)] : []),
      ...(user?.isUser() ? ['Criar reserva', 'Criar ocorrência', 'Visualizar câmeras'] : []),
    ];
  });
  protected readonly isIosPlatform = isIosPlatform();
  protected readonly icons = { ban, close, mic, searchOutline };

  protected async goToPage(page: PageName) {
    // Relies on a viewer being present, which holds for a page taken from `features`: that list is
    // empty without one.
    const { user, condo } = this.viewer()!;
    this.searchTerm.set('');
    // Only PrivateOccurrencePage needs a residence; a user without one is offered a unit instead.
    if (page !== 'PrivateOccurrencePage' || user.hasResidence()) return this.pages.push(page);
    return this.unitOffer.offerUnit(noUnitToReportFrom(condo, 'a(o) '));
  }

  protected async listen() {
    if (this.isListening()) return;
    // Set before the first await, so that a second tap during recognition returns at the check
    // above.
    this.isListening.set(true);
    // A failure isn't told and leaves the field as it is: the user can still type.
    const phrases = await listen('Fale a opção que procura...').catch(() => []);
    // Also reached after a failure, because the catch turns it into an empty list.
    this.isListening.set(false);
    // An empty list is truthy, so the message appears only when the result itself is missing.
    // ['câmeras'] sets the term to 'câmeras'; [] changes nothing.
    if (!phrases) await this.dialogs.toast('Reconhecimento de voz negado');
    else if (phrases[0]) this.searchTerm.set(phrases[0]);
  }
}
