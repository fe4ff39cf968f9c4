/** The day some days from today, as "2026-12-25". */
export function dayIn(days: number): string {
  const day = new Date(Date.now() + days * 86400000);
  const two = (part: number) => String(part).padStart(2, '0');
  return `${day.getFullYear()}-${two(day.getMonth() + 1)}-${two(day.getDate())}`;
}
