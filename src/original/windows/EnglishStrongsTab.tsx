import { lookupEnglishStrongsEntry } from '../lexicon/linkedDictionaries';
import { StrongsEntryText } from '../popover/StrongsEntryText';
import { useLookup } from '../useLookup';

/** The entry of the English dictionary that the user has linked; in English in every language. */
export function EnglishStrongsTab({ strong }: { strong: string }) {
  const { value: entry, isLoading } = useLookup(strong, () => lookupEnglishStrongsEntry(strong));
  const [first, ...rest] = (entry?.definitionKo ?? '')
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean);
  return (
    <div className="strongs-entries floating-window__scroll" lang="en">
      <p className="hv-cap">English original-language dictionary · {strong}</p>
      {first ? (
        <>
          <h3 className="font-semibold">
            {strong} {first}
          </h3>
          <StrongsEntryText text={rest.join('\n\n') || first} />
        </>
      ) : (
        !isLoading && (
          <p>No registered English dictionary entry. Import an English Strong's .kvmodule converted with Method 2.</p>
        )
      )}
    </div>
  );
}
