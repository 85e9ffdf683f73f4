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
 * One occurrence in a list: its author and date, title, text and pictures. Content goes under the pictures, except for
 * elements with one of these attributes:
 *
 * - `text` replaces the description,
 * - `status` goes beside the protocol number and `closing` below it,
 * - `footer` is the last line of the card.
 */
@Component({
  selector: 'occurrence-card',
  imports: [uiComponents, FormattedText, PictureButton, TimeAgoPipe],
  templateUrl: './occurrence-card.html',
  styleUrl: './occurrence-card.css',
})
export class OccurrenceCard {
  readonly occurrence = input.required<Occurrence>();
  /** Replaces the author's full name. */
  readonly authorName = input<string>();
  /** On whose behalf the author writes, such as the management or a unit. */
  readonly from = input<string>();
  /** Shows who may read it; from ionicons/icons. */
  readonly icon = input<string>();
  /** A label for an unread one, such as "NOVO". */
  readonly badge = input<string | false>();
  /** A tap on the author's name opens the details of that person. */
  readonly canOpenAuthor = input(false);
  /** The colour of the card's edge. */
  readonly tone = input<Tone>();
  /** Hides the title. */
  readonly untitled = input(false, { transform: booleanAttribute });
  /** Replaces the usual form of the protocol number. */
  readonly protocol = input<string>();
  readonly hasMenu = input(false);
  readonly menu = output();

  private readonly pages = inject(PageNavigator);
  protected readonly formatDate = formatDate;

  protected readonly protocolNumber = computed(() => {
    const { protocolYear, protocolMonth, protocolSeq } = this.occurrence();
    const isNumbered = this.occurrence().type !== 'VOTING' && protocolYear;
    return this.protocol() ?? (isNumbered && [protocolYear, protocolMonth, protocolSeq].join(''));
  });

  protected goToUserDetails() {
    void this.pages.push('CondoResidentDetailsPage', { resident: idOf(this.occurrence().createdBy) });
  }
}
