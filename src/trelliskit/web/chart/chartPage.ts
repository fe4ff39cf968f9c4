import { jsonForPage } from '../../rules/json';
import type { ChartCommand } from './messages';
import script from './page.generated';

const contentPolicy =
  "default-src 'none'; img-src * data:; style-src 'unsafe-inline'; script-src 'nonce-chart'";
const viewport = 'initial-scale=1, maximum-scale=3, minimum-scale=1, user-scalable=no';

/**
 * Returns the HTML page that renders a chart. The page embeds the chart library and the initial settings,
 * `initialCommand`.
 */
export const createChartPage = (initialCommand: ChartCommand) => `<!DOCTYPE html>
<html lang="zh-CN"><head><meta charset="utf-8"><meta name="viewport" content="${viewport}">
<meta http-equiv="Content-Security-Policy" content="${contentPolicy}"><title>图表</title>
<style>html,body,#main{height:100%;width:100%;margin:0;overflow:hidden;background:transparent}#main{touch-action:pan-y}</style></head>
<body><div id="main"></div><script type="application/json" id="start">${jsonForPage(initialCommand)}</script>
<script nonce="chart">${script}</script></body></html>`;
