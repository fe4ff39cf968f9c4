import { html, sanitizeHtml } from './html';

test.each([
  ['一<br/>二', '一<br>二'],
  ['<B onclick="x()">重</B>要', '<b>重</b>要'],
  ['<script>x()</script><img src=x>', '&lt;script&gt;x()&lt;/script&gt;&lt;img src=x&gt;'],
  ['</div></b>一<em>二', '一<em>二</em>'],
  ['10<sup>9</sup>/L', '10<sup>9</sup>/L'],
  ['<ul><li>一<li>二</ul>三', '<ul><li>一<li>二</li></li></ul>三'],
  ['<table border=1><tr><td>一</td></tr></table>', '<table><tr><td>一</td></tr></table>'],
  ['3<5 且 7>6', '3&lt;5 且 7&gt;6'],
  ['反流<I度，流速>120cm/s', '反流&lt;I度，流速&gt;120cm/s'],
  ['<b 型，<I 度，流速>120', '&lt;b 型，&lt;I 度，流速&gt;120'],
  ['<p style="margin:0" class=a>肺<br />清', '<p>肺<br>清</p>'],
  ['37&#8451;&nbsp;&lt;b&gt; &amp;lt; R&D;甲', '37&#8451;&nbsp;&lt;b&gt; &amp;lt; R&D;甲'],
])('keeps only basic formatting tags in %s', (text, markup) => {
  expect(sanitizeHtml(text).markup).toBe(markup);
});

test("keeps nested markup, escapes text and omits values that aren't text or numbers", () => {
  const part = html`<b>${'<i>'}</b>`;
  const nonTextValue = { length: 1 } as unknown as string;
  expect(html`${part}${[1, null, undefined, false, nonTextValue, Number.NaN, '"']}`.markup).toBe(
    '<b>&lt;i&gt;</b>1&quot;',
  );
});
