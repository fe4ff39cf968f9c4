// Counts how many components React renders for a small change on screen. Two cases are measured: going back to a screen
// with a long list, and scrolling a new row into view.

/** Counts rendered components in the same way as React DevTools. */
function countDrawn() {
  const PERFORMED_WORK = 1;
  let drawn = 0;
  const visit = part => {
    for (let own = part; own; own = own.sibling) {
      if (own.flags & PERFORMED_WORK) drawn++;
      if (own.child !== own.alternate?.child) visit(own.child);
    }
  };
  globalThis.__REACT_DEVTOOLS_GLOBAL_HOOK__ = {
    supportsFiber: true,
    inject: () => 1,
    onCommitFiberRoot: (_, { current }) => visit(current),
    onCommitFiberUnmount() {},
    onPostCommitFiberRoot() {},
  };
  globalThis.takeDrawn = () => {
    const count = drawn;
    drawn = 0;
    return count;
  };
}

export async function bench(browser, { url }) {
  const page = await browser.newPage({ viewport: { width: 375, height: 812 } });
  await page.addInitScript(countDrawn);
  /** Waits until rendering stops, and returns the number of components rendered meanwhile. */
  const calm = async () => {
    let drawn = 0;
    let more = 1;
    while (more) {
      await page.waitForTimeout(500);
      more = await page.evaluate(() => takeDrawn());
      drawn += more;
    }
    return drawn;
  };
  const drawnBy = async work => {
    await calm();
    await work();
    return calm();
  };
  await page.goto(`${url}?moduleName=Mine_MyDoctor`);
  const doctor = page.getByText('沈怀瑾').first();
  await doctor.waitFor();
  // Let the doctor list finish rendering before opening a doctor. Otherwise, the list's late renders would inflate the
  // count for going back, which is measured below.
  await calm();
  await doctor.click();
  const rows = page.getByText(/^\d{4}\.\d{2}\.\d{2}/);
  await rows.first().waitFor();
  const before = await rows.count();
  const scrolled = await drawnBy(async () => {
    await page.mouse.move(180, 500);
    for (let turn = 0; turn < 30; turn++) {
      await page.mouse.wheel(0, 400);
      await page.waitForTimeout(100);
    }
  });
  const came = (await rows.count()) - before;
  const back = await drawnBy(() => page.getByLabel('返回').filter({ visible: true }).last().click());
  await page.close();
  return {
    title: 'Parts drawn where little has changed',
    rows: [
      { name: 'back to a full list', value: `${back}` },
      { name: 'each row of a scrolled list', value: `${Math.round(scrolled / came)} (${came} rows)` },
    ],
  };
}
