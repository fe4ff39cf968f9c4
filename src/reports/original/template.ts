import { normalizeTimes } from '../../trelliskit/rules/dates';
import { type Fields, fieldsOf, jsonForPage, matchesCode, textOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { byEdition, type Hospital, isHospital } from '../../trelliskit/service/editions';
import { errorHtmlPage, pageTemplate } from '../pages';
import { orderForSheets } from './order';

/**
 * The name of a prescription template, or a function that returns the name. The function returns `false` to use the
 * default template.
 */
type TemplateChoice = string | ((order: Fields, service: Service) => string | false);

const defaultTemplateName = 'getRILOMPreTemplate';

/** Picks the prescription template in TEPOM, an edition for doctors. The template depends on the doctor's hospital. */
function templateNameOfTEPOM({ launchText }: Service): string {
  const hospitalNo = launchText('hospitalNo');
  if (isHospital(hospitalNo, 'TIGAM')) return 'getTIGAMOrderTemplate';
  if (isHospital(hospitalNo, 'DAMUL')) return 'getDAMULOrderTemplate';
  if (isHospital(hospitalNo, 'SAVIK')) return 'getSAVIKOrderTemplate';
  const usesMOLEVHerbalTemplate =
    isHospital(hospitalNo, 'MOLEV') && launchText('recipeOrderCategory') === '2';
  return usesMOLEVHerbalTemplate ? 'getMOLEVChineseOrderTemplate' : 'getMOLEVOrderTemplate';
}

const templateChoiceOf = byEdition<TemplateChoice>(
  {
    RILOM: ({ recipeType }) => matchesCode(recipeType, '2') && 'getChinaRILOMOrderTemplate',
    RILOM_DOCTOR: order => matchesCode(order.recipeOrderCategory, '2') && 'getChinaRILOMOrderTemplate',
    TIGAM: 'getTIGAMOrderTemplate',
    PAVEK: 'getPAVEKOrderTemplate',
    VOMAR: ({ outMed }) => (matchesCode(outMed, '1') ? 'getDUNAKOutOrderTemplate' : 'getDUNAKOrderTemplate'),
    MEKAL_DOCTOR: order =>
      matchesCode(order.recipeOrderCategory, '2') ? 'getMOLEVChineseOrderTemplate' : 'getMEKALOrderTemplate',
    RUVEM_DOCTOR: 'getRUVEMPreTemplate',
    PELOV_DOCTOR: 'getPELOVOrderTemplate',
    MARUN_DOCTOR: 'getMARUNOrderTemplate',
    KOVIL: 'getKOVIL_XPreTemplate',
    TEPOM: (_, service) => templateNameOfTEPOM(service),
    NOPIM_Doctor: 'getNOPIMOrderTemplate',
  },
  defaultTemplateName,
);

/** The prescription templates of specific hospitals. A hospital's template takes precedence over the edition's. */
const hospitalTemplateNames: { [H in Hospital]?: string } = {
  ROVAM: 'getROVAMOrderTemplate',
  TUMEK: 'getTUMEKOrderTemplate',
  NOVAL: 'recipe_NEW_DEF',
};

/** Returns the name of the template that renders an online prescription order. */
export function templateNameFor({ service, launchText }: Service, order: Fields): string {
  const hospitalNo = launchText('hospitalNo');
  for (const [hospital, templateName] of Object.entries(hospitalTemplateNames))
    if (isHospital(hospitalNo, hospital as Hospital)) return templateName;
  const choice = templateChoiceOf(service);
  const editionTemplateName = typeof choice === 'function' ? choice(order, service) : choice;
  return editionTemplateName || defaultTemplateName;
}

/**
 * Returns the HTML that shows an online prescription order on the hospital's prescription form. Returns an error page
 * if the order is empty.
 */
export function originalPrescriptionHtml(service: Service, raw: unknown): string {
  const order = fieldsOf(raw);
  if (Object.keys(order).length === 0) return errorHtmlPage('获取原始处方失败，请稍候重试');
  const { temPre, temEnd } = pageTemplate(service, templateNameFor(service, order));
  // An order that names its hospital may come from another hospital than the one in the launch parameters.
  const hasHospital = textOf(order.hospitalNo) !== '' || textOf(order.hospitalNameCn) !== '';
  const orderWithHospital = hasHospital ? order : { ...order, hospitalNo: service.launchText('hospitalNo') };
  return temPre + jsonForPage(normalizeTimes(orderForSheets(orderWithHospital))) + temEnd;
}
