import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { Occurrence } from '../../models/occurrence';
import { idOf } from '../../models/read';
import { PageNavigator } from '../../navigation/page-navigator';
import { formatDate } from '../../util/dates';
import { uiComponents } from '../page-imports';
import { PictureButton } from '../people/picture-button';
import { FormattedText } from '../text/formatted-text';
import { TimeAgoPipe } from '../text/time-ago';
import { Tone } from '../ui/status-chip';

/**
 * One occurrence in a list: who wrote it and when, its title, text and pictures. What it holds stands
 * under the pictures; elements marked `status` and `closing` stand beside and under its protocol number, and those
 * marked `footer` make up its last line. One marked `text` stands in place of the description.
 */
@Component({
  selector: 'occurrence-card',
  imports: [uiComponents, FormattedText, PictureButton, TimeAgoPipe],
  templateUrl: './occurrence-card.html',
  styleUrl: './occurrence-card.css',
})
export class OccurrenceCard {
  readonly occurrence = input.required<Occurrence>();
  /** In a list that shortens it. */
  readonly authorName = input<string>();
  /** On whose behalf the author writes: the management, a unit. */
  readonly from = input<string>();
  /** Who may read it, as a drawing from ionicons/icons. */
  readonly icon = input<string>();
  /** Marks an unread one, as in "NOVO". */
  readonly badge = input<string | false>();
  /** A tap on the author's name leads to the person. */
  readonly canOpenAuthor = input(false);
  /** Colours its edge. */
  readonly tone = input<Tone>();
  /** In a list where all have the same title. */
  readonly untitled = input(false, { transform: booleanAttribute });
  /** Where a list spells the number in its own way. */
  readonly protocol = input<string>();
  readonly hasMenu = input(false);
  readonly menu = output();

  private readonly pages = inject(PageNavigator);
  protected readonly formatDate = formatDate;

  protected readonly number = computed(() => {
    const { protocolYear, protocolMonth, protocolSeq } = this.occurrence();
    const isNumbered = this.occurrence().type !== 'VOTING' && protocolYear;
    return this.protocol() ?? (isNumbered && [protocolYear, protocolMonth, protocolSeq].join(''));
  });

  protected goToUserDetails() {
    void this.pages.push('CondoResidentDetailsPage', { resident: idOf(this.occurrence().createdBy) });
  }
}
