/** Downloads the picture, since a browser has no photo album. */
export async function saveToAlbum(fileName: string, base64: string): Promise<void> {
  const link = document.createElement('a');
  Object.assign(link, { href: `data:image/jpeg;base64,${base64}`, download: fileName });
  link.click();
}
