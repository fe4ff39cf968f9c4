export function showLaunchPage(_: HTMLElement) {}
