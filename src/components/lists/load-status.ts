import { computed, signal } from '@angular/core';

type State = 'none' | 'downloading' | 'refreshing' | 'infiniting' | 'success' | 'error';

/** What a screen or a part of it is doing: drives its spinner, its content and its error row. */
export class LoadStatus {
  private readonly state = signal<State>('none');

  readonly isUntouched = computed(() => this.state() === 'none');
  /** A first load: a spinner in place of the content. */
  readonly isDownloading = computed(() => this.state() === 'downloading');
  /** A reload while the old content stays. */
  readonly isRefreshing = computed(() => this.state() === 'refreshing');
  /** A further page of a list is on its way. */
  readonly isInfiniting = computed(() => this.state() === 'infiniting');
  readonly isSuccess = computed(() => this.state() === 'success');
  readonly isError = computed(() => this.state() === 'error');

  setAsDownloading() {
    this.state.set('downloading');
  }
  setAsRefreshing() {
    this.state.set('refreshing');
  }
  setAsInfiniting() {
    this.state.set('infiniting');
  }
  setAsSuccess() {
    this.state.set('success');
  }
  setAsError() {
    this.state.set('error');
  }
}
