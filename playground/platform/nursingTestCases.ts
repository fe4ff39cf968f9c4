// This list has its own file because the playground's launch page imports the list in the browser. The browser can't
// load nursing.ts, which reads image files from disk.

/** Manual test cases for the home nursing service. `instruction` tells the tester how to trigger each case. */
export const nursingTestCases: readonly { title: string; instruction: string }[] = [
  { title: '不用付费，直接申请成功', instruction: '免费的“健康指导”' },
  { title: '提交被拒绝', instruction: '症状描述里有“拒绝这次申请”' },
  {
    title: '医生、护士看到的就诊和健康记录',
    instruction:
      '版本 RILOM_DOCTOR，启动参数 pid=p-1001&targetPageParams={"targetPage":"RootRecord"}，或 "HealthRecordsList"',
  },
  { title: '付款的各种结果', instruction: '由模拟的医院 App 询问' },
  { title: '在别处付款、取消或改价', instruction: '控制台里的 elsewhere' },
];
