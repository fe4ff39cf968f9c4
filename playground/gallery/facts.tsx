import UserRound from 'lucide-react-native/icons/user-round';
import { formatMoney } from '../../src/trelliskit/rules/money';
import { Button, Card, ScrollPage, Tag } from '../../src/trelliskit/views';
import { RoundAvatar } from '../../src/trelliskit/views/avatar';
import { BarCode } from '../../src/trelliskit/views/barCode';
import { DoctorHeader } from '../../src/trelliskit/views/doctorHeader';
import { Fact, Heading } from '../../src/trelliskit/views/facts';
import { Text } from '../../src/trelliskit/views/text';
import type { GalleryExample } from './example';

const noop = () => {};

const Facts = () => (
  <ScrollPage>
    <Card>
      <Heading text="问诊详情" icon={UserRound}>
        <Text>处方3日内有效</Text>
      </Heading>
      <Fact label="就诊人" kind="divided">
        林国栋 男 71岁
      </Fact>
      <Fact label="诊断结果" kind="divided">
        心脏淀粉样变，慢性心力衰竭，冠状动脉支架植入术后，高血压病2级
      </Fact>
      <Fact label="审核/调配" kind="divided">
        沈若兰
      </Fact>
    </Card>
    <Card>
      <DoctorHeader
        avatar={<RoundAvatar />}
        name="古丽扎尔·阿不都热依木"
        titles={['副主任医师', '心血管内科']}
        lines={['示范医院东院区']}
      >
        <Tag text="待就诊" color="orange" />
      </DoctorHeader>
      <Fact label="就诊人" kind="compact">
        林国栋 男 71岁
      </Fact>
      <Fact label="病情描述" kind="compact">
        支架术后半年，最近上楼时偶尔胸闷，想请医生看看是否需要调整用药
      </Fact>
    </Card>
    <Card>
      <Heading text="服务信息" />
      <Fact label="服务时间">2026-12-25 10:30</Fact>
      <Fact label="服务地址">东岭省云溪市城东区春和街道云栖路88号云栖花园</Fact>
      <Fact label="关联护理服务评估单">住院号 0048213 2026-11-30</Fact>
      <Fact label="处方单号">
        <Button text="原始单据" onPress={noop} />
      </Fact>
    </Card>
    <Card>
      <Heading text="费用明细" />
      <Fact label="预约号" kind="rightAligned">
        HL20261223000478
      </Fact>
      <Fact label="药品费" kind="rightAligned">
        {formatMoney(9618.4)}
      </Fact>
      <Fact label="护士往返交通费用（与护士进行线下结算）" kind="rightAligned">
        {formatMoney('12')}
      </Fact>
    </Card>
  </ScrollPage>
);

const Codes = () => (
  <ScrollPage>
    <Card>
      <Heading text="就诊凭条" />
      <BarCode text="0010248837" />
    </Card>
    <Card>
      <BarCode text="M20261223-000478-A" height={51} caption="患者ID  M20261223-000478-A" />
    </Card>
  </ScrollPage>
);

export const factExamples: Record<string, GalleryExample> = {
  facts: { title: '名称与内容', View: Facts },
  codes: { title: '条形码', View: Codes },
};
