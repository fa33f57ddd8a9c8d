/*
 * Lets the user pick a sermon's category and opens the manager of the category list. The names
 * come from the shared sermon lists of the current workspace, so a change to that list there
 * renews the choices here. In the analysis workspace the main choice is among built-in categories,
 * and the user's own can be offered in a second one.
 */
import { Settings2 } from 'lucide-react';
import { lazy, Suspense, useState } from 'react';
import { sermonListTexts, sermonTexts } from '../../i18n';
import { useI18n, useTexts } from '../../platform';
import { Button, ChoiceSelect } from '../../platform/ui';
import {
  analysisCategoryLabel,
  BUILT_IN_ANALYSIS_CATEGORIES,
  isBuiltInAnalysisCategory,
  sermonCategoryLabel,
} from '../list/categoryLabels';
import { useSermonLists } from '../list/sermonList';
import { DEFAULT_CATEGORIES } from '../open/choices';
import { useWorkspace } from '../open/useOpenSermon';
import { categoryDisplayName } from '../records';

/**
 * React's lazy needs a default export, so the named one is wrapped. The module is loaded when the
 * manager is first shown.
 */
const SermonCategoryManager = lazy(async () => ({
  default: (await import('../list/SermonCategoryManager')).SermonCategoryManager,
}));

interface CategorySelectProps {
  value: unknown;
  onChange(name: string): void;
  /** An analysed sermon has a built-in category, and beside it one of the user's own. */
  classification?: { value: string; onChange(name: string): void };
  disabled?: boolean;
}

export function CategorySelect({ value, onChange, classification, disabled }: CategorySelectProps) {
  const { setup, meta } = useTexts(sermonTexts);
  const { manage } = useTexts(sermonListTexts).categories;
  const { locale } = useI18n();
  const workspace = useWorkspace();
  const categories = useSermonLists((lists) => lists[workspace].categories);
  const [isManaging, setIsManaging] = useState(false);
  const standard = categoryDisplayName(DEFAULT_CATEGORIES[workspace], categories);
  // A sermon without a category shows the default one.
  const name = categoryDisplayName(value, categories) || standard;
  const own = categories.map((category) => category.name);
  // The set removes repeats: for an empty value, name and standard are the same and would
  // otherwise be listed twice.
  const choices = (names: string[]) =>
    [...new Set(names)].map((each) => ({ value: each, label: sermonCategoryLabel(each, locale) }));
  // The sermon's present category and the default come first if the user's list lacks them. For
  // '심방' with only '주일예배' in the list, that gives '심방', the default, '주일예배'. Without this the
  // present value would have no option, and the default could not be chosen again.
  const options =
    workspace === 'analysis'
      ? BUILT_IN_ANALYSIS_CATEGORIES.map((each) => ({ value: each, label: analysisCategoryLabel(each) }))
      : choices([...[name, standard].filter((each) => !own.includes(each)), ...own]);
  return (
    <>
      <ChoiceSelect unboxed label={setup.category} value={name} {...{ options, onChange, disabled }} />
      {classification && (
        <ChoiceSelect
          unboxed
          label={meta.classification}
          options={[
            { value: '', label: meta.none },
            ...choices(own.filter((each) => !isBuiltInAnalysisCategory(each))),
          ]}
          disabled={disabled}
          {...classification}
        />
      )}
      <Button
        variant="ghost"
        size="sm"
        icon
        aria-label={manage}
        title={manage}
        disabled={disabled}
        onClick={() => setIsManaging(true)}
      >
        <Settings2 size={14} aria-hidden />
      </Button>
      {isManaging && (
        <Suspense>
          <SermonCategoryManager onClose={() => setIsManaging(false)} />
        </Suspense>
      )}
    </>
  );
}
