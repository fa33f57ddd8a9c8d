import { referencePanelTexts } from '../../i18n';
import { fillTextPlaceholders, useI18n, useTexts } from '../../platform';
import { chapterUnit, englishBookName, formatReferenceParts, parsePassageReference } from '../../scripture/references';
import { dispatchOpenBiblePassage, type PersonProfile } from '../search';

interface PersonProfileCardProps {
  profile: PersonProfile;
  onSearch(words: string): void;
  onOpenPage(code: string, page: number): void;
}

const SHOWN_HOMONYM_VERSES = 8;

/** Opens a passage; without a label it shows the reference in the user's language. */
function PassageLink({ reference, label, title }: { reference: string; label?: string; title?: string }) {
  const { locale } = useI18n();
  const passage = parsePassageReference(reference);
  return (
    <button type="button" className="hvi-link" title={title} onClick={() => dispatchOpenBiblePassage(reference)}>
      {label ?? (passage ? formatReferenceParts(passage, locale) : reference)}
    </button>
  );
}

/** What the Bible and the user's books say of a person. */
export function PersonProfileCard({ profile, onSearch, onOpenPage }: PersonProfileCardProps) {
  const { locale } = useI18n();
  const texts = useTexts(referencePanelTexts);
  const t = texts.person;
  const { name, curated, role, summary, events, relations, topics, chapters, homonyms } = profile;
  const chapterSummary =
    fillTextPlaceholders(t.chapters, { verses: profile.verseCount, chapters: profile.chapterCount }) +
    (profile.chapterCount > chapters.length ? fillTextPlaceholders(t.firstChapters, { count: chapters.length }) : '');
  return (
    <section className="hv-reference__entry hv-person" aria-label={name}>
      <h3 className="hv-person__name">{name}</h3>
      {role && <p className="hvi-hint">{role}</p>}
      <p>{summary ?? fillTextPlaceholders(t.grouped, { name })}</p>
      {events.length > 0 && (
        <>
          <h4 className="hv-side__title">{t.events}</h4>
          <ol className="hv-person__events">
            {events.map(({ title, refs, pages }) => (
              <li key={title}>
                {title}
                <span className="hv-refs">
                  {refs.map((reference) => (
                    <PassageLink key={reference} reference={reference} />
                  ))}
                  {pages.map(({ code, pageNumber, source }) => (
                    <button
                      key={`${code} ${pageNumber}`}
                      type="button"
                      className="hvi-link"
                      title={source}
                      onClick={() => onOpenPage(code, pageNumber)}
                    >
                      {fillTextPlaceholders(texts.encyclopedia.page, { page: pageNumber })}
                    </button>
                  ))}
                </span>
              </li>
            ))}
          </ol>
        </>
      )}
      {relations.length > 0 && (
        <>
          <h4 className="hv-side__title">{t.relations}</h4>
          <p className="hv-refs">
            {relations.map((person) => (
              <button key={person.name} type="button" className="hvi-link" onClick={() => onSearch(person.name)}>
                {person.name} ({person.relation})
              </button>
            ))}
          </p>
        </>
      )}
      {topics.length > 0 && (
        <>
          <h4 className="hv-side__title">{t.topics}</h4>
          <p className="hv-refs">
            {topics.map((topic) => (
              <button key={topic} type="button" className="hvi-link" onClick={() => onSearch(topic)}>
                {topic}
              </button>
            ))}
          </p>
        </>
      )}
      {chapters.length > 0 && (
        <details className="hv-reference__list" open={!curated}>
          <summary>{chapterSummary}</summary>
          <p className="hv-refs">
            {chapters.map(({ book, chapter, ref, verses, events: told }) => {
              const place =
                locale === 'ko' ? `${book} ${chapter}${chapterUnit(book)}` : `${englishBookName(book)} ${chapter}`;
              const label = [place, verses.length, ...told.slice(0, 1)].join(' · ');
              return <PassageLink key={ref} reference={ref} label={label} title={told.join(', ')} />;
            })}
          </p>
        </details>
      )}
      {homonyms.map(({ label, refs }) => (
        <div key={label}>
          <h4 className="hv-side__title">{fillTextPlaceholders(t.homonym, { label })}</h4>
          <p className="hv-refs">
            {refs.slice(0, SHOWN_HOMONYM_VERSES).map((reference) => (
              <PassageLink key={reference} reference={reference} />
            ))}
            {refs.length > SHOWN_HOMONYM_VERSES && (
              <span className="hv-muted">
                {fillTextPlaceholders(t.more, { count: refs.length - SHOWN_HOMONYM_VERSES })}
              </span>
            )}
          </p>
        </div>
      ))}
    </section>
  );
}
