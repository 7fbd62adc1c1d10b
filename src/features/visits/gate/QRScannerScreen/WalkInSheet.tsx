/*
 * Shows a registration form filled in from a scanned or typed identity document and sends it as a
 * walk-in with one visitor. The sheet can be closed while the request is still running, so the
 * form's callbacks look at `isClosed` to choose their wording and to decide whether to call
 * `onClose`. Warnings about what was read last until the value in question is edited.
 */
import { useRef } from 'react';
import type { Unit } from '@/api/records';
import { useTranslation } from '@/i18n/text';
import { Input } from '@/kit/fields/Input';
import { FIELDS } from '@/kit/fields/personFields';
import { FormSheet } from '@/kit/forms/FormDialog';
import { useForm } from '@/kit/forms/useForm';
import type { AsyncData } from '@/kit/loading/useAsyncData';
import { Notice } from '@/kit/Notice';
import { NoteField } from '../../NoteField';
import { PlateField } from '../../PlateField';
import { namesOf } from '../../visit';
import { VisitTypeControl } from '../../VisitTypeControl';
import { HostFields } from '../HostFields';
import { useWalkIn } from '../useWalkIn';
import { check, emptyWalkIn, type WalkInForm } from '../walkIn';
import type { IdentityDocument } from './identityDocument';

interface Props {
  document: IdentityDocument;
  units: AsyncData<Unit[]>;
  onClose: () => void;
}

/** Registers one visitor, filled in from an identity document. */
export function WalkInSheet({ document: read, units, onClose }: Props) {
  const { t } = useTranslation('security');
  // What was cut from a barcode's text may hold its invisible separators.
  const number = read.document.replace(/\p{Cc}+/gu, ' ').trim();
  /** The guard has closed the sheet before the answer came: the next visitor may be waiting. */
  const isClosed = useRef(false);
  // The flag is set before `onClose`, so an answer that comes later already finds it true.
  const close = () => {
    isClosed.current = true;
    onClose();
  };
  // Once the sheet is gone nothing on screen says whom a message is about, so "Registered" becomes
  // "Ana: Registered".
  const named = (words: string, { visitors }: WalkInForm) =>
    isClosed.current ? `${namesOf(visitors)}: ${words}` : words;
  const form = useForm(() => emptyWalkIn({ name: read.name, document: number, phone: '' }), {
    check: (values) => check(values, { unit: t('scanner.unitRequired'), name: t('scanner.nameRequired') }),
    send: useWalkIn(),
    show: 'dialog',
    failureTitle: (values) => named(t('scanner.registerError'), values),
    about: ({ visitors }) => namesOf(visitors),
    failure: t('scanner.registerErrorText'),
    // The administration comes first because `noResidents` has no bearing on it. An answer without
    // a visit gets the plain success text.
    success: (visit, values) => {
      if (values.forAdministration) return named(t('scanner.registerSuccessAdmin'), values);
      return named(t(visit?.noResidents ? 'scanner.registerSuccessNoResidents' : 'scanner.registerSuccess'), values);
    },
    // After an early close `onClose` has already run. A second call would clear the next visitor's
    // document and close their sheet.
    done: () => isClosed.current || onClose(),
  });
  const { field, values } = form;
  // The form starts with one visitor and this sheet has no way to add another, so the first entry
  // is the whole list.
  const [visitor] = form.entries('visitors');
  const isNameUnread = read.nameIsDefault && visitor.values.name === read.name;
  // Compared with `number`, the text the form started from. `read.document` may still hold
  // separators and would then differ before any edit.
  const isDocumentUnread = read.documentIsRaw && visitor.values.document === number;

  // `dirty: true` presents the form as changed from the start, since its contents came from a
  // reading and not from an untouched blank form. When both readings are doubtful, the warning
  // about the name is shown before the one about the number.
  return (
    <FormSheet
      form={{ ...form, dirty: true }}
      title={t('scanner.registerVisitorTitle')}
      submit={t('common.register')}
      busy={false}
      onClose={close}
    >
      <Notice
        tone="warning"
        alert
        text={(isNameUnread && t('scanner.reviewName')) || (isDocumentUnread && t('scanner.reviewDocument'))}
      />
      <Input {...visitor.field('name')} {...FIELDS.fullName} label={t('scanner.visitorNameLabel')} required />
      <Input
        {...visitor.field('document')}
        label={t('scanner.documentLabel')}
        autoCapitalize="characters"
        autoCorrect={false}
      />
      <HostFields form={form} units={units} forgetful />
      <VisitTypeControl {...field('visitType')} label={t('common.visitType')} />
      <PlateField {...field('plate')} />
      <NoteField
        {...field('note')}
        label={t('registerVisit.noteLabel')}
        placeholder={t('registerVisit.notePlaceholder')}
      />
      <Notice
        tone={values.forAdministration ? 'info' : 'warning'}
        icon={null}
        text={t(values.forAdministration ? 'scanner.adminNotifyNote' : 'scanner.ownerNotifyNote')}
      />
    </FormSheet>
  );
}
