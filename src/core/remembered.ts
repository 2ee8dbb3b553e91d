/** For answers that never change and cost far more than a look: a formatter of numbers, of which a list asks in every row. */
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
