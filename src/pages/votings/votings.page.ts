import { Component, input } from '@angular/core';
import { statsChartOutline } from 'ionicons/icons';
import { SelectField } from '../../components/forms/select-field';
import { Row } from '../../components/lists/row.directive';
import { OccurrenceActions } from '../../components/occurrences/occurrence-actions';
import { OccurrenceFeed } from '../../components/occurrences/occurrence-feed';
import { OccurrenceList } from '../../components/occurrences/occurrence-list';
import { Notification } from '../../models/notification';
import { VotingCardComponent } from './voting-card';

/** The votings of the condominium, open and closed. */
@Component({
  selector: 'page-votings',
  imports: [OccurrenceList, Row, SelectField, VotingCardComponent],
  template: `
    <occurrence-list
      heading="Enquetes"
      empty="Não existe nenhuma enquete criada"
      ending="Não há mais enquetes."
      [icon]="icons.statsChartOutline"
      [feed]="feed"
    >
      <select-field filter label="Status" [options]="statuses" [field]="feed.filter.status" />
      <ng-container *row="let voting of feed.list">
        @if (voting.isVotingType()) {
          <app-voting-card [voting]="voting" [actions]="actions" (click)="feed.marks.read(voting)" />
        }
      </ng-container>
    </occurrence-list>
  `,
})
export class VotingsPage {
  readonly notifications = input<Notification[]>([]);

  protected readonly icons = { statsChartOutline };
  protected readonly statuses = [
    { value: '', text: 'Todos' },
    { value: 'OPENED', text: 'Em andamento' },
    { value: 'CLOSED', text: 'Encerradas' },
  ];
  protected readonly feed = new OccurrenceFeed({
    type: 'VOTING',
    notifications: this.notifications,
    narrow: ({ status }) =>
      status ? { votingUntil: { [status === 'CLOSED' ? '$lte' : '$gte']: new Date() } } : undefined,
  });
  protected readonly actions = new OccurrenceActions(this.feed);

  ionViewWillEnter() {
    this.feed.list.enter();
  }
}
