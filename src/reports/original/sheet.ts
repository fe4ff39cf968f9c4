import { type Fields, fieldsOf, isCode, jsonForPage } from '../../trelliskit/rules/json';
import { launchText } from '../../trelliskit/session';
import { type Edition, editionOf, type Hospital, isHospital } from '../../trelliskit/session/editions';
import { getErrorPage, template } from '../pages';
import { orderForSheets } from './order';

/** Name of a page, or what chooses one; without a choice it is the common one. */
type Sheet = string | ((order: Fields) => string | false);

const common = 'getRILOMPreTemplate';

/** Doctors of this edition write for the hospital that they have signed in to. */
function sheetOfTEPOM(): string {
  const hospitalNo = launchText('hospitalNo');
  if (isHospital(hospitalNo, 'TIGAM')) return 'getTIGAMOrderTemplate';
  if (isHospital(hospitalNo, 'DAMUL')) return 'getDAMULOrderTemplate';
  if (isHospital(hospitalNo, 'SAVIK')) return 'getSAVIKOrderTemplate';
  const isHerbal = isHospital(hospitalNo, 'MOLEV') && launchText('recipeOrderCategory') === '2';
  return isHerbal ? 'getMOLEVChineseOrderTemplate' : 'getMOLEVOrderTemplate';
}

const sheets: { [E in Edition]?: Sheet } = {
  RILOM: ({ recipeType }) => isCode(recipeType, '2') && 'getChinaRILOMOrderTemplate',
  RILOM_DOCTOR: order => isCode(order.recipeOrderCategory, '2') && 'getChinaRILOMOrderTemplate',
  TIGAM: 'getTIGAMOrderTemplate',
  PAVEK: 'getPAVEKOrderTemplate',
  VOMAR: ({ outMed }) => (isCode(outMed, '1') ? 'getDUNAKOutOrderTemplate' : 'getDUNAKOrderTemplate'),
  MEKAL_DOCTOR: order =>
    isCode(order.recipeOrderCategory, '2') ? 'getMOLEVChineseOrderTemplate' : 'getMEKALOrderTemplate',
  RUVEM_DOCTOR: 'getRUVEMPreTemplate',
  PELOV_DOCTOR: 'getPELOVOrderTemplate',
  MARUN_DOCTOR: 'getMARUNOrderTemplate',
  KOVIL: 'getKOVIL_XPreTemplate',
  TEPOM: sheetOfTEPOM,
  NOPIM_Doctor: 'getNOPIMOrderTemplate',
};

/** These hospitals write their orders alike, whatever the edition. */
const hospitalSheets: { [H in Hospital]?: string } = {
  ROVAM: 'getROVAMOrderTemplate',
  TUMEK: 'getTUMEKOrderTemplate',
  NOVAL: 'recipe_NEW_DEF',
};

/** Name of the sheet that an online order is drawn on. */
export function sheetFor(order: Fields): string {
  const hospitalNo = launchText('hospitalNo');
  for (const [hospital, sheet] of Object.entries(hospitalSheets))
    if (isHospital(hospitalNo, hospital as Hospital)) return sheet;
  const edition = editionOf(launchText('app'));
  const sheet = edition && sheets[edition];
  return (typeof sheet === 'function' ? sheet(order) : sheet) || common;
}

/** An online order as its hospital writes it, or why there is nothing to show. */
export function originalPrescription(sent: unknown): string {
  const order = fieldsOf(sent);
  if (Object.keys(order).length === 0) return getErrorPage('获取原始处方失败，请稍候重试');
  const { temPre, temEnd } = template(sheetFor(order));
  return temPre + jsonForPage(orderForSheets(order)) + temEnd;
}
