import { useRef } from 'react';

/**
 * What a form said when the user came to one of its fields, for as long as they are there. While its parts are typed, a
 * time goes through others: on the way to 2 in the afternoon, 11 in the morning is 11 at night.
 */
export function useBeforeTyping<Form>(form: Form) {
  const before = useRef<{ form: Form } | null>(null);
  return {
    field: {
      onFocus() {
        before.current = { form };
      },
      onBlur() {
        before.current = null;
      },
    },
    form: (): Form => before.current?.form ?? form,
  };
}
