/** A browser asks by itself, when something is used. */
export const hasPermission = async (): Promise<boolean> => true;
export const requestPermission = async () => 'granted' as const;
export const askPermission = async (): Promise<boolean> => true;
