import { fromBase64 } from './base64.web';

// In a browser, files are kept in memory only, so they are lost when the page is closed or reloaded.
const fileUrls = new Map<string, string>();

export const fileUrlOf = (name: string) => fileUrls.get(name) ?? '';

export const fileExists = async (name: string): Promise<boolean> => fileUrls.has(name);

export const removeFile = async (name: string) => {
  fileUrls.delete(name);
};

export const deleteAllFiles = async () => fileUrls.clear();

export async function saveFile(name: string, base64: string): Promise<void> {
  fileUrls.set(name, URL.createObjectURL(new Blob([fromBase64(base64)], { type: 'application/pdf' })));
}
