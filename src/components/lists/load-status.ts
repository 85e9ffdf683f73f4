import { computed, signal } from '@angular/core';

type State = 'none' | 'downloading' | 'refreshing' | 'infiniting' | 'success' | 'error';

/** The state of a load. Frames derive from it whether they show a spinner, the content or an error. */
export class LoadStatus {
  private readonly state = signal<State>('none');

  readonly isUntouched = computed(() => this.state() === 'none');
  /** Loading for the first time: there is no content yet. */
  readonly isDownloading = computed(() => this.state() === 'downloading');
  /** Loading again, while the old content stays visible. */
  readonly isRefreshing = computed(() => this.state() === 'refreshing');
  /** Loading a further page of a list. */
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
