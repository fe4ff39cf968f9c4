/** Always returns true: a browser prompts for a permission automatically on first use. */
export const hasPermission = async (): Promise<boolean> => true;
export const requestPermission = async () => 'granted' as const;
export const askPermission = async (): Promise<boolean> => true;
