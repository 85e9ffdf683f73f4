import { signal } from '@angular/core';
import { without } from '../../models/read';

/** The records of one kind in a household, such as its pets. Every change makes a new array. */
export class HouseholdRecords<T extends { readonly _id: string }> {
  private readonly records = signal<readonly T[]>([]);
  readonly items = this.records.asReadonly();

  set(records: readonly T[]) {
    this.records.set(records);
  }

  /** A new record goes to the top, a changed one keeps its position. */
  addOrReplace(record: T) {
    const isNew = this.records().every(({ _id }) => _id !== record._id);
    this.records.update(all =>
      isNew ? [record, ...all] : all.map(old => (old._id === record._id ? record : old)),
    );
  }

  remove(record: T) {
    this.records.update(all => without(all, record));
  }
}
