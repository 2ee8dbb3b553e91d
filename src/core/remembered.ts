/**
 * Caches the results of a function whose answers never change but are slow to make, such as number formatters, which
 * lists need in every row.
 */
export function remembered<Question extends (string | number)[], Answer>(ask: (...question: Question) => Answer) {
  const answers = new Map<string, { answer: Answer }>();
  return (...question: Question): Answer => {
    const key = question.join(' ');
    const known = answers.get(key);
    if (known) return known.answer;
    const answer = ask(...question);
    answers.set(key, { answer });
    return answer;
  };
}
