import { AppCode, type Edition, themeOf } from '../../src/trelliskit/service/editions';
import './gallery.css';
import { addElement, addHomeLink, addLinks } from '../elements';
import { examples } from './examples';
import { showExample } from './showExample';

// A gallery of examples of the kit's components, each in its own phone frame.
// - `/?gallery=kit&app=PAVEK&width=320`: all examples in one edition's colours
// - `/?gallery=kit&piece=basics`: one example in each colour scheme
// - `/?gallery=basics&app=PAVEK`: one example alone, as wide as the window
// - `/?gallery=rules`: a comparison of the editions' rules (see rules.ts)

const widths = ['320', '375', '430'];

/** One edition for each distinct colour scheme. */
const editions = (Object.keys(AppCode) as Edition[]).filter((edition, index, all) => {
  const colorsOf = (other: Edition) => {
    const { mainColor, secondaryColor, TitleColor } = themeOf(AppCode[other]);
    return `${mainColor} ${secondaryColor} ${TitleColor}`;
  };
  return all.findIndex(other => colorsOf(other) === colorsOf(edition)) === index;
});

export async function showGallery(url: URL, root: HTMLElement) {
  const { searchParams } = url;
  const { gallery = '', piece = '', app = 'VOMAR', width = '375' } = Object.fromEntries(searchParams);
  if (Object.hasOwn(examples, gallery)) return showExample(gallery, app, root);

  root.className = 'gallery';
  root.replaceChildren();
  addHomeLink(addElement(root, 'nav'));
  if (gallery === 'rules') return (await import('./rules')).showRules(url, root);
  const addChoices = (name: string, values: Record<string, string>, currentValue: string) =>
    addLinks(addElement(root, 'nav'), values, currentValue, value => ({
      gallery: 'kit',
      piece,
      app,
      width,
      [name]: value,
    }));
  const optionsOf = (names: readonly string[]) => Object.fromEntries(names.map(name => [name, name]));
  const titleEntries = Object.entries(examples).map(([name, { title }]) => [name, title]);
  addChoices('piece', { '': '全部', ...Object.fromEntries(titleEntries) }, piece);
  if (!piece) addChoices('app', optionsOf(editions), app);
  addChoices('width', optionsOf(widths), width);

  const main = addElement(root, 'main');
  const frames = piece
    ? editions.map(edition => [piece, edition])
    : titleEntries.map(([name = '']) => [name, app]);
  for (const [name = '', edition = ''] of frames) {
    const figure = addElement(main, 'figure');
    addElement(figure, 'figcaption', piece ? edition : examples[name]?.title);
    const frame = addElement(figure, 'iframe');
    frame.loading = 'lazy';
    frame.width = width;
    frame.src = `?${new URLSearchParams({ gallery: name, app: edition })}`;
  }
}
