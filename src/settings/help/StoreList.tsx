import { useHelpContent } from './useHelpContent';

/** The stores that hold the user's work, as the storage window lists them. */
export function StoreList() {
  const { DB_TRIPLE } = useHelpContent();
  return (
    <ul className="hv-help__cards">
      {DB_TRIPLE.map(({ file, name, items }) => (
        <li key={file} className="hv-help__card">
          <h3>{name}</h3>
          <code>{file}</code>
          <ul className="hv-help__dots">
            {items.map((item) => (
              <li key={item}>{item}</li>
            ))}
          </ul>
        </li>
      ))}
    </ul>
  );
}
