// A browser keeps files until the page is closed.
const files = new Map<string, string>();

export const fileAddress = (name: string) => files.get(name) ?? '';

export const fileExists = async (name: string): Promise<boolean> => files.has(name);

export const removeFile = async (name: string) => {
  files.delete(name);
};

export const forgetFiles = async () => files.clear();

export async function saveFile(name: string, base64: string): Promise<void> {
  const bytes = Uint8Array.from(atob(base64), letter => letter.charCodeAt(0));
  files.set(name, URL.createObjectURL(new Blob([bytes], { type: 'application/pdf' })));
}
