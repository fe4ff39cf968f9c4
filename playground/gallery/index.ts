import { AppCode, type Edition, themeOf } from '../../src/trelliskit/service/editions';
import './gallery.css';
import { add, addHomeLink, addLinks } from '../elements';
import { pieces } from './pieces';
import { showPiece } from './showPiece';

// A gallery of examples ("pieces") of the kit's components, each in its own phone frame.
// - `/?gallery=kit&app=PAVEK&width=320`: all pieces in one edition's colours
// - `/?gallery=kit&piece=basics`: one piece in each colour scheme
// - `/?gallery=basics&app=PAVEK`: one piece alone, as wide as the window
// - `/?gallery=rules`: a comparison of the editions' rules (see rules.ts)

const widths = ['320', '375', '430'];

/** One edition for each distinct colour scheme. */
const editions = (Object.keys(AppCode) as Edition[]).filter((edition, index, all) => {
  const colours = (other: Edition) => {
    const { mainColor, secondaryColor, TitleColor } = themeOf(AppCode[other]);
    return `${mainColor} ${secondaryColor} ${TitleColor}`;
  };
  return all.findIndex(other => colours(other) === colours(edition)) === index;
});

export async function showGallery(address: URL, root: HTMLElement) {
  const { searchParams } = address;
  const { gallery = '', piece = '', app = 'VOMAR', width = '375' } = Object.fromEntries(searchParams);
  if (Object.hasOwn(pieces, gallery)) return showPiece(gallery, app, root);

  root.className = 'gallery';
  root.replaceChildren();
  addHomeLink(add(root, 'nav'));
  if (gallery === 'rules') return (await import('./rules')).showRules(address, root);
  const choices = (name: string, values: Record<string, string>, now: string) =>
    addLinks(add(root, 'nav'), values, now, value => ({ gallery: 'kit', piece, app, width, [name]: value }));
  const named = (names: readonly string[]) => Object.fromEntries(names.map(name => [name, name]));
  const titles = Object.entries(pieces).map(([name, { title }]) => [name, title]);
  choices('piece', { '': '全部', ...Object.fromEntries(titles) }, piece);
  if (!piece) choices('app', named(editions), app);
  choices('width', named(widths), width);

  const phones = add(root, 'main');
  const shown = piece ? editions.map(edition => [piece, edition]) : titles.map(([name = '']) => [name, app]);
  for (const [name = '', edition = ''] of shown) {
    const figure = add(phones, 'figure');
    add(figure, 'figcaption', piece ? edition : pieces[name]?.title);
    const phone = add(figure, 'iframe');
    phone.loading = 'lazy';
    phone.width = width;
    phone.src = `?${new URLSearchParams({ gallery: name, app: edition })}`;
  }
}
