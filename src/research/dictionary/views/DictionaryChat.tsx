import { useMemo } from 'react';
import { buildDictionarySessionContext } from '../../../ai';
import { AiChatPanel } from '../../../ai/ui';
import { useDictionary } from '../dictionaryState';
import { firstText } from '../studyResult';

/** A conversation with the AI about the entry that is shown. */
export default function DictionaryChat() {
  const { searchText, study, conversation } = useDictionary();
  const loadData = useMemo(
    () =>
      conversation && {
        id: firstText(conversation.id),
        query: firstText(conversation.query),
        content: conversation.content,
      },
    [conversation],
  );
  return (
    <AiChatPanel
      saveContext={{ type: 'dictionary_chat', query: searchText }}
      sessionContext={buildDictionarySessionContext(searchText, study?.content.entry)}
      loadData={loadData}
      onLoadComplete={() => useDictionary.setState({ conversation: null })}
      historyEnabled
      resizableInput
      fillContainer
    />
  );
}
