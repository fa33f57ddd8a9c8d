import { useEffect } from 'react';
import { useI18n } from '../platform';
import { watchSermonReminders } from './sermonReminderWatch';

/** Reminds of sermons for as long as the window is open; shows nothing itself. */
export default function SermonReminders() {
  const { locale } = useI18n();
  // A toast that comes after a change of the language is written in the new one.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the texts are picked when a reminder is due.
  useEffect(watchSermonReminders, [locale]);
  return null;
}
