import { memberOperations } from '../../patients';
import { FormPage, SubmitButton } from '../../trelliskit/form';
import { recordParser, textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, PaddedContext } from '../../trelliskit/views';
import { AutoHeightHtmlView } from '../../trelliskit/web/autoHeight';

/** Shows the notice that explains the consequences of closing the account. */
export function LogoffAccountNoticePage() {
  const { launch, call } = useService();
  const navigate = useNavigate();
  useHeader({ title: '注销须知' });
  const notice = useLoad(() => {
    const { app: appCode, plat } = launch;
    const fields = { appCode, plat, templateCode: '10207_1' };
    return call(memberOperations.selecttemplate, fields, { parse: recordParser({ content: textOf }) });
  }, []);
  return (
    <FormPage footer={<SubmitButton text="申请注销" onPress={() => navigate('CheckAccountIdentityPage')} />}>
      <Loaded load={notice}>
        {({ content }) =>
          content ? (
            <Card>
              <AutoHeightHtmlView htmlString={content} />
            </Card>
          ) : (
            <PaddedContext value>
              <EmptyView title="暂无注销须知" />
            </PaddedContext>
          )
        }
      </Loaded>
    </FormPage>
  );
}
