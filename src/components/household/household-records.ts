import { signal } from '@angular/core';
import { without } from '../../models/read';

/** Records of one kind in a household. Each change makes a new list, so that whoever shows it draws it again. */
export class HouseholdRecords<T extends { readonly _id: string }> {
  private readonly records = signal<readonly T[]>([]);
  readonly items = this.records.asReadonly();

  set(records: readonly T[]) {
    this.records.set(records);
  }

  /** A new one stands first, a changed one where it was. */
  put(record: T) {
    const isNew = this.records().every(({ _id }) => _id !== record._id);
    this.records.update(all =>
      isNew ? [record, ...all] : all.map(each => (each._id === record._id ? record : each)),
    );
  }

  drop(record: T) {
    this.records.update(all => without(all, record));
  }
}
