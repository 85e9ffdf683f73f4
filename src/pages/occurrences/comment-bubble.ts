import { Component, computed, input, output } from '@angular/core';
import { ellipsisVertical } from 'ionicons/icons';
import { FileStrip } from '../../components/files/file-strip';
import { PersonPicture } from '../../components/people/person-picture';
import { TimeAgoPipe } from '../../components/text/time-ago';
import { IconButton } from '../../components/ui/icon-button';
import { Comment } from '../../models/comment';
import { formatDate } from '../../util/dates';

/** One comment of a thread: who wrote it, from which unit, what and when. */
@Component({
  selector: 'comment-bubble',
  imports: [FileStrip, IconButton, PersonPicture, TimeAgoPipe],
  templateUrl: './comment-bubble.html',
  styleUrl: './comment-bubble.css',
  host: { '[class.own]': 'isOwn()' },
})
export class CommentBubble {
  readonly comment = input.required<Comment>();
  readonly isOwn = input(false);
  readonly showsFiles = input(false);
  /** "Enviando..." or "Apagando...", shown in place of the date. */
  readonly state = input<string>();
  readonly canOpenAuthor = input(false);
  readonly authorClick = output();
  /** Only the user's own comments have options. */
  readonly options = output();

  protected readonly icons = { ellipsisVertical };
  protected readonly formatDate = formatDate;
  protected readonly unit = computed(() => {
    const { residencesVoter = [], residencesUser = [] } = this.comment().createdBy ?? {};
    return [...residencesVoter, ...residencesUser].at(0)?.identification;
  });
}
