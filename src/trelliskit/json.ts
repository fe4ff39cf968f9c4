/** A record or list that may have come as JSON text; `otherwise` when it is neither. */
export function readJson<T = unknown>(value: unknown, otherwise?: T): T | undefined {
  if (typeof value !== 'string') return (value as T | undefined) ?? otherwise;
  try {
    return (JSON.parse(value) as T | null) ?? otherwise;
  } catch {
    return otherwise;
  }
}
