/** Always returns true: a browser prompts for a permission automatically on first use. */
export const hasPermission = async (): Promise<boolean> => true;
export const isCameraRefusedOnIos = async (): Promise<boolean> => false;
export const requestPermission = async () => 'granted' as const;
export const ensurePermission = async (): Promise<boolean> => true;
