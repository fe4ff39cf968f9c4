import { useEffect, useRef, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { AppCode, themeOf } from '../src/trelliskit/service/editions';
import './launchPage.css';
import { LaunchParameterList } from './launchParameterList';
import { exposeFrameGlobals } from './phone';
import { cardTestCases } from './platform/cards';
import { consultationTestCases } from './platform/consults';
import { measurementTestCases } from './platform/measurements';
import { memberTestCases } from './platform/members';
import { nursingTestCases } from './platform/nursingTestCases';
import { orderTestCases } from './platform/orders';
import { ownRecordTestCases } from './platform/ownRecords';
import { registrationTestCases } from './platform/registration';
import { accountTestCases } from './platform/signIn';
import { isListed, scenarios, serviceGroups } from './services';

type HostCall = { op: string; arg: unknown };
type ServiceWindow = Window & {
  hostLog?: HostCall[];
  hostEmit?(event: string, payload?: unknown): void;
};

/**
 * Instructions that tell a tester how to trigger uncommon outcomes, by service name. Only some services have
 * instructions.
 */
const testCasesByService: Record<string, readonly { title: string; instruction: string }[]> = {
  Mine_ManageMember: [...memberTestCases, ...cardTestCases],
  bindCard: [...cardTestCases, ...memberTestCases, ...registrationTestCases],
  HealthRecord: measurementTestCases,
  InternetHospital: [...consultationTestCases, ...orderTestCases],
  Prescription: orderTestCases,
  NurseService: nursingTestCases,
  SelfCreateMedRecord: ownRecordTestCases,
  Mine_MyAccount: accountTestCases,
};

function LaunchPage() {
  const [moduleName, setModuleName] = useState('Mine_ManageMember');
  const [app, setApp] = useState('VOMAR');
  const [scenario, setScenario] = useState('');
  const [platform, setPlatform] = useState('ios');
  const [extraParameters, setExtraParameters] = useState('');
  const [startCount, setStartCount] = useState(0);
  const phoneFrame = useRef<HTMLIFrameElement>(null);
  useEffect(() => exposeFrameGlobals(() => phoneFrame.current), []);

  const query = new URLSearchParams({ moduleName, app });
  if (scenario) query.set('scenario', scenario);
  if (platform !== 'ios') query.set('platform', platform);
  for (const [field, value] of new URLSearchParams(extraParameters)) query.set(field, value);
  const url = `/?${query}`;

  return (
    <main
      style={{ '--main': themeOf(AppCode[app as keyof typeof AppCode]).mainColor } as React.CSSProperties}
    >
      <section className="choices">
        <h1>患者服务</h1>
        <p className="galleries">
          <a href="/?gallery=kit">共用组件</a>
          <a href="/?gallery=rules">各版本的规则</a>
          <a href="/playground/reports/">报告页面</a>
        </p>
        <div className="fields">
          <label>
            医院版本
            <select value={app} onChange={event => setApp(event.target.value)}>
              {Object.keys(AppCode).map(edition => (
                <option key={edition}>{edition}</option>
              ))}
            </select>
          </label>
          <label>
            手机
            <select value={platform} onChange={event => setPlatform(event.target.value)}>
              <option value="ios">iOS</option>
              <option value="android">Android</option>
            </select>
          </label>
          <label className="wide">
            平台状况
            <select value={scenario} onChange={event => setScenario(event.target.value)}>
              {scenarios.map(([name, title]) => (
                <option key={name} value={name}>
                  {title}
                </option>
              ))}
            </select>
          </label>
          <label className="wide">
            其他启动参数
            <input
              value={extraParameters}
              placeholder="mineBarCode=1&userId=10002"
              onChange={event => setExtraParameters(event.target.value)}
            />
          </label>
        </div>
        {testCasesByService[moduleName] && (
          <details>
            <summary>怎样遇到不同的结果</summary>
            <dl>
              {testCasesByService[moduleName].map(({ title, instruction }) => (
                <div key={title}>
                  <dt>{title}</dt>
                  <dd>{instruction}</dd>
                </div>
              ))}
            </dl>
          </details>
        )}
        <LaunchParameterList url={url} />
        <nav aria-label="全部服务">
          {serviceGroups.map(({ title: group, services }) => (
            <section key={group}>
              <h2>{group}</h2>
              {services
                .filter(([name]) => isListed(name, app))
                .map(([name, title, purpose]) => (
                  <a
                    key={name}
                    href={`/?${new URLSearchParams({ ...Object.fromEntries(query), moduleName: name })}`}
                    title={name}
                    aria-current={name === moduleName || undefined}
                    onClick={event => {
                      // A narrow window hides the phone frame. In that case, let the browser follow the link.
                      if (!phoneFrame.current?.offsetParent) return;
                      event.preventDefault();
                      setModuleName(name);
                      setStartCount(startCount + 1);
                    }}
                  >
                    {title}
                    <small>{purpose}</small>
                  </a>
                ))}
            </section>
          ))}
        </nav>
      </section>
      <section className="phone">
        <iframe key={url + startCount} ref={phoneFrame} src={url} title="手机" />
        <a href={url}>单独打开</a>
      </section>
      <HostLog phoneFrame={phoneFrame} key={startCount} />
    </main>
  );
}

const shortTextOf = (arg: unknown) => {
  const text = typeof arg === 'string' ? arg : JSON.stringify(arg);
  return text.length > 300 ? `${text.slice(0, 300)}…` : text;
};

/** Shows a log of the service's calls to the host. Also shows a form that sends a host event to the service. */
function HostLog({ phoneFrame }: { phoneFrame: React.RefObject<HTMLIFrameElement | null> }) {
  const [calls, setCalls] = useState<readonly HostCall[]>([]);
  const [event, setEvent] = useState('finishCurrentH5Pages');
  const [payload, setPayload] = useState('');
  const getServiceWindow = () => phoneFrame.current?.contentWindow as ServiceWindow | null | undefined;

  useEffect(() => {
    const timer = setInterval(() => setCalls([...(getServiceWindow()?.hostLog ?? [])]), 300);
    return () => clearInterval(timer);
  });
  const send = () => {
    let parsedPayload: unknown = payload || undefined;
    try {
      parsedPayload = payload && JSON.parse(payload);
    } catch {
      // not JSON, so the payload is sent as plain text
    }
    getServiceWindow()?.hostEmit?.(event, parsedPayload);
  };
  return (
    <section className="host">
      <h2>医院 App 收到的调用</h2>
      <form
        onSubmit={submitEvent => {
          submitEvent.preventDefault();
          send();
        }}
      >
        <input aria-label="事件" value={event} onChange={changeEvent => setEvent(changeEvent.target.value)} />
        <input
          aria-label="内容"
          value={payload}
          placeholder="内容 (JSON)"
          onChange={changeEvent => setPayload(changeEvent.target.value)}
        />
        <button type="submit">发送事件</button>
      </form>
      <ol>
        {calls.map((call, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the log is append-only
          <li key={index}>
            <b>{call.op}</b> {shortTextOf(call.arg)}
          </li>
        ))}
      </ol>
    </section>
  );
}

export const showLaunchPage = (element: HTMLElement) => createRoot(element).render(<LaunchPage />);
