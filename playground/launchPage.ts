export function showLaunchPage(_: HTMLElement | null) {}
