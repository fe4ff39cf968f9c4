import { fromBase64 } from './base64.web';

// In a browser, files are kept in memory only, so they are lost when the page is closed or reloaded.
const files = new Map<string, string>();

export const fileUrlOf = (name: string) => files.get(name) ?? '';

export const fileExists = async (name: string): Promise<boolean> => files.has(name);

export const removeFile = async (name: string) => {
  files.delete(name);
};

export const deleteAllFiles = async () => files.clear();

export async function saveFile(name: string, base64: string): Promise<void> {
  files.set(name, URL.createObjectURL(new Blob([fromBase64(base64)], { type: 'application/pdf' })));
}
