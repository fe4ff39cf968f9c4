/** Hostile markup that wipes the page if it is ever rendered as HTML. */
export const hostileMarkup = '<img src=x onerror="document.body.remove()">';

/** A medical record supplied as a hospital's own HTML. */
export const hospitalMarkup = `<body>
<div style="text-align:center"><span style="font-size: 28px;font-weight: bold;">云溪市第一人民医院门诊病历</span></div>
<table border="1" style="border-collapse:collapse;width:900px">
<tr><td><span>姓名：林知夏</span></td><td><span>性别：女</span></td><td><span>年龄：34岁</span></td></tr>
<tr><td colspan="3"><span>主诉：上腹部隐痛伴反酸两周。</span></td></tr>
<tr><td colspan="3"><span>现病史：患者两周前饮食不规律后出现上腹部隐痛，餐后明显，伴反酸、嗳气，无恶心呕吐，无黑便，体重无明显变化。</span></td></tr>
</table>
<table border="1" style="width:900px">
<tr><td><span>诊断：慢性胃炎</span></td><td><span>处理：规律饮食，忌辛辣、浓茶与咖啡；按医嘱服药，两周后复诊。</span></td></tr>
</table>
</body>`;

/**
 * A hostile version of `hospitalMarkup`. It tries to wipe the page and to redirect the browser. It also ends with an
 * unclosed HTML comment.
 */
export const hostileHospitalMarkup = hospitalMarkup.replace(
  '</body>',
  `${hostileMarkup}<script>document.body.remove()</script><META HTTP-EQUIV=refresh content="0;url=about:blank"></body><!-- 未完`,
);
