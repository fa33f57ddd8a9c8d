import './ReleaseNotesSection.css';

/** One list of what a release changed; nothing when it is empty. */
export function ReleaseNotesSection({ title, items }: { title: string; items: readonly string[] }) {
  if (!items.length) return null;
  return (
    <section>
      <h4 className="hvi-label">{title}</h4>
      <ul className="hv-release-notes">
        {items.map((item) => (
          <li key={item}>{item}</li>
        ))}
      </ul>
    </section>
  );
}
