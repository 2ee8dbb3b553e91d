const PLACE = /^(latitude|longitude|lat|lng)$/;
const AMOUNT = /(Minor|Cents|Amount|Price|Fee)$|^(amount|price|subtotal)$/;
const FLAG = /(Enabled|Default)$|^(accepted|active|canReport)$/;

function written(value: unknown, name = ''): unknown {
  if (Array.isArray(value)) return value.length === 0 ? null : value.map((entry) => written(entry));
  if (typeof value === 'object' && value !== null) {
    if (Object.keys(value).length === 0) return [];
    const fields = Object.entries(value).filter(([, field]) => field !== null);
    return Object.fromEntries(fields.map(([key, field]) => [key, written(field, key)]));
  }
  if (typeof value === 'boolean' && FLAG.test(name)) return Number(value);
  if (typeof value !== 'number') return value;
  if (PLACE.test(name)) return String(value);
  return AMOUNT.test(name) ? value.toFixed(2) : value;
}

/**
 * Writes an answer as many servers do: null for an empty list, an empty list for an empty map, nothing for null, 1 and
 * 0 for true and false, positions as text, amounts as decimals in text.
 */
export async function inAnotherHand(answer: Response): Promise<Response> {
  if (!answer.ok || !answer.headers.get('content-type')?.includes('application/json')) return answer;
  return Response.json(written(await answer.json()), { status: answer.status, headers: answer.headers });
}
