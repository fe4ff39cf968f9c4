// Counts how many components React renders for a small change on screen. Two cases are measured: going back to a screen
// with a long list, and scrolling a new row into view.

/** Counts rendered components in the same way as React DevTools. */
function countRenders() {
  const PERFORMED_WORK = 1;
  let renderCount = 0;
  const visit = firstFiber => {
    for (let fiber = firstFiber; fiber; fiber = fiber.sibling) {
      if (fiber.flags & PERFORMED_WORK) renderCount++;
      if (fiber.child !== fiber.alternate?.child) visit(fiber.child);
    }
  };
  globalThis.__REACT_DEVTOOLS_GLOBAL_HOOK__ = {
    supportsFiber: true,
    inject: () => 1,
    onCommitFiberRoot: (_, { current }) => visit(current),
    onCommitFiberUnmount() {},
    onPostCommitFiberRoot() {},
  };
  globalThis.takeRenderCount = () => {
    const count = renderCount;
    renderCount = 0;
    return count;
  };
}

export async function bench(browser, { url }) {
  const page = await browser.newPage({ viewport: { width: 375, height: 812 } });
  await page.addInitScript(countRenders);
  /** Waits until rendering stops, and returns the number of components rendered meanwhile. */
  const waitUntilIdle = async () => {
    let renderCount = 0;
    let newRenders = 1;
    while (newRenders) {
      await page.waitForTimeout(500);
      newRenders = await page.evaluate(() => takeRenderCount());
      renderCount += newRenders;
    }
    return renderCount;
  };
  const countRendersDuring = async action => {
    await waitUntilIdle();
    await action();
    return waitUntilIdle();
  };
  await page.goto(`${url}?moduleName=Mine_MyDoctor`);
  const doctor = page.getByText('沈怀瑾').first();
  await doctor.waitFor();
  // Let the doctor list finish rendering before opening a doctor. Otherwise, the list's late renders would inflate the
  // count for going back, which is measured below.
  await waitUntilIdle();
  await doctor.click();
  const rows = page.getByText(/^\d{4}\.\d{2}\.\d{2}/);
  await rows.first().waitFor();
  const previousRowCount = await rows.count();
  const scrollRenders = await countRendersDuring(async () => {
    await page.mouse.move(180, 500);
    for (let step = 0; step < 30; step++) {
      await page.mouse.wheel(0, 400);
      await page.waitForTimeout(100);
    }
  });
  const newRowCount = (await rows.count()) - previousRowCount;
  const backRenders = await countRendersDuring(() =>
    page.getByLabel('返回').filter({ visible: true }).last().click(),
  );
  await page.close();
  return {
    title: 'Parts drawn where little has changed',
    rows: [
      { name: 'back to a full list', value: `${backRenders}` },
      {
        name: 'each row of a scrolled list',
        value: `${Math.round(scrollRenders / newRowCount)} (${newRowCount} rows)`,
      },
    ],
  };
}
