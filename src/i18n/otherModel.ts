/** The help's question that sets up the AI. */
export const AI_QUESTION = { ko: 'AI를 쓰려면 무엇이 필요한가요?', en: 'What do I need for the AI?' } as const;

/** Follows the advice to choose another model, since no screen has such a choice. */
export const OTHER_MODEL = {
  ko: ` 모델을 바꾸는 방법은 도움말의 ‘${AI_QUESTION.ko}’에 있습니다.`,
  en: ` See “${AI_QUESTION.en}” in the help.`,
} as const;
