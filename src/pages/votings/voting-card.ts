import { Component, computed, inject, input, signal } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { checkmarkCircleOutline, flagOutline } from 'ionicons/icons';
import { OccurrenceActions } from '../../components/occurrences/occurrence-actions';
import { OccurrenceCard } from '../../components/occurrences/occurrence-card';
import { OccurrenceCounts } from '../../components/occurrences/occurrence-counts';
import { uiComponents } from '../../components/page-imports';
import { LinkedText } from '../../components/text/linked-text';
import { VotingChoice, VotingOccurrence } from '../../models/occurrence';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { OccurrenceService } from '../../services/occurrence.service';
import { formatDate } from '../../util/dates';
import { dayOf } from '../../util/days';

/** The service's message when a unit that owes condominium fees may not vote. */
const DEFAULTER_ERROR = 'Defaulter residences can not vote on this voting';

/** One voting of the list: shows its choices while it is open, and then its result. */
@Component({
  selector: 'app-voting-card',
  imports: [uiComponents, IonSpinner, LinkedText, OccurrenceCard, OccurrenceCounts],
  templateUrl: './voting-card.html',
  styleUrl: './voting-card.css',
})
export class VotingCardComponent {
  readonly voting = input.required<VotingOccurrence>();
  readonly actions = input.required<OccurrenceActions>();

  private readonly here = inject(Here);
  private readonly occurrences = inject(OccurrenceService);
  private readonly requests = inject(Actions);
  private readonly dialogs = inject(Dialogs);

  protected readonly icons = { checkmarkCircleOutline };
  protected readonly formatDate = formatDate;
  protected readonly canVote = computed(() => this.voting().canVote(this.here.user()));
  protected readonly selected = computed(
    () => this.voting().votes[this.voting().findUserSelectedChoice(this.here.user())],
  );
  /** The identifier of the choice that is being sent. */
  protected readonly sendingChoice = signal('');

  protected async vote(choice: VotingChoice) {
    if (choice === this.selected() || !this.canVote() || this.sendingChoice()) return;
    const voting = this.voting();
    const { feed } = this.actions();
    this.sendingChoice.set(choice._id);
    const counted = await this.requests.run({
      concurrent: true,
      ignoreServiceMessage: true,
      send: () => this.occurrences.vote(this.here.condoId, voting._id, choice._id),
      successToast: { message: 'Voto computado com sucesso', duration: 2500 },
      failure: ({ originalErrorMessage }) => ({
        title: 'Voto não computado',
        message:
          originalErrorMessage === DEFAULTER_ERROR
            ? `Procure a administração do seu(sua) ${this.here.label('condo')} para maiores esclarecimentos.`
            : 'Não foi possível contabilizar seu voto, tente novamente!',
      }),
    });
    if (counted) feed.list.change(voting, now => now.vote(choice, this.here.user()));
    this.sendingChoice.set('');
  }

  /** For a tap on a hashtag: shows only the votings that contain it, and opens the filter, so that the user sees why. */
  protected readonly search = (tag: string) => {
    const { feed } = this.actions();
    const day = dayOf(this.voting().createdAt);
    feed.filter().value.update(filter => ({
      ...filter,
      text: tag,
      // At first the filter begins with the current year, but this voting may be older.
      start: day < filter.start ? day : filter.start,
    }));
    feed.isFilterOpen.set(true);
    feed.search();
  };

  protected async showActionSheet() {
    await this.dialogs.showActions([
      ...this.actions().menuActionsFor(this.voting()),
      { text: 'Denunciar enquete', icon: flagOutline, callback: () => this.report() },
    ]);
  }

  private async report() {
    const { _id, title } = this.voting();
    await this.requests.run({
      confirm: {
        title: 'Denunciar enquete',
        message: 'Deseja realmente denunciar esta enquete?',
        yes: 'Denunciar',
        no: 'Cancelar',
      },
      loading: 'Denunciando enquete...',
      ignoreServiceMessage: true,
      send: () => this.occurrences.reportOccurrence(this.here.condoId, _id),
      successAlert: {
        title: 'Denúncia enviada',
        message: `A enquete "${title}" foi denunciada com sucesso.`,
      },
      failure: { title: 'Erro', message: 'Não foi possível denunciar a enquete, tente novamente' },
    });
  }
}
