import { useEffect, useRef, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { AppCode, themeOf } from '../src/trelliskit/service/editions';
import './launchPage.css';
import { LaunchParameters } from './launchRecord';
import { cardCases } from './platform/cards';
import { consultCases } from './platform/consults';
import { measurementCases } from './platform/measurements';
import { memberCases } from './platform/members';
import { nursingCases } from './platform/nursingCases';
import { orderCases } from './platform/orders';
import { ownRecordCases } from './platform/ownRecords';
import { registrationCases } from './platform/registration';
import { accountCases } from './platform/signIn';
import { groups, isOffered, scenarios } from './services';

type HostCall = { op: string; arg: unknown };
type ServiceWindow = Window & {
  hostLog?: HostCall[];
  hostEmit?(event: string, payload?: unknown): void;
};

/**
 * Instructions that tell a tester how to trigger uncommon outcomes, by service name. Only some services have
 * instructions.
 */
const cases: Record<string, readonly { title: string; how: string }[]> = {
  Mine_ManageMember: [...memberCases, ...cardCases],
  bindCard: [...cardCases, ...memberCases, ...registrationCases],
  HealthRecord: measurementCases,
  InternetHospital: [...consultCases, ...orderCases],
  Prescription: orderCases,
  NurseService: nursingCases,
  SelfCreateMedRecord: ownRecordCases,
  Mine_MyAccount: accountCases,
};

function LaunchPage() {
  const [moduleName, setModuleName] = useState('Mine_ManageMember');
  const [app, setApp] = useState('VOMAR');
  const [scenario, setScenario] = useState('');
  const [platform, setPlatform] = useState('ios');
  const [more, setMore] = useState('');
  const [starts, setStarts] = useState(0);
  const phone = useRef<HTMLIFrameElement>(null);

  const query = new URLSearchParams({ moduleName, app });
  if (scenario) query.set('scenario', scenario);
  if (platform !== 'ios') query.set('platform', platform);
  for (const [field, value] of new URLSearchParams(more)) query.set(field, value);
  const address = `/?${query}`;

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
              value={more}
              placeholder="mineBarCode=1&userId=10002"
              onChange={event => setMore(event.target.value)}
            />
          </label>
        </div>
        {cases[moduleName] && (
          <details>
            <summary>怎样遇到不同的结果</summary>
            <dl>
              {cases[moduleName].map(({ title, how }) => (
                <div key={title}>
                  <dt>{title}</dt>
                  <dd>{how}</dd>
                </div>
              ))}
            </dl>
          </details>
        )}
        <LaunchParameters address={address} />
        <nav aria-label="全部服务">
          {groups.map(({ title: group, services }) => (
            <section key={group}>
              <h2>{group}</h2>
              {services
                .filter(([name]) => isOffered(name, app))
                .map(([name, title, line]) => (
                  <a
                    key={name}
                    href={`/?${new URLSearchParams({ ...Object.fromEntries(query), moduleName: name })}`}
                    title={name}
                    aria-current={name === moduleName || undefined}
                    onClick={event => {
                      // A narrow window hides the phone frame. In that case, let the browser follow the link.
                      if (!phone.current?.offsetParent) return;
                      event.preventDefault();
                      setModuleName(name);
                      setStarts(starts + 1);
                    }}
                  >
                    {title}
                    <small>{line}</small>
                  </a>
                ))}
            </section>
          ))}
        </nav>
      </section>
      <section className="phone">
        <iframe key={address + starts} ref={phone} src={address} title="手机" />
        <a href={address}>单独打开</a>
      </section>
      <HostLog phone={phone} key={starts} />
    </main>
  );
}

const short = (arg: unknown) => {
  const text = typeof arg === 'string' ? arg : JSON.stringify(arg);
  return text.length > 300 ? `${text.slice(0, 300)}…` : text;
};

/** Shows a log of the service's calls to the host. Also shows a form that sends a host event to the service. */
function HostLog({ phone }: { phone: React.RefObject<HTMLIFrameElement | null> }) {
  const [calls, setCalls] = useState<readonly HostCall[]>([]);
  const [event, setEvent] = useState('finishCurrentH5Pages');
  const [payload, setPayload] = useState('');
  const service = () => phone.current?.contentWindow as ServiceWindow | null | undefined;

  useEffect(() => {
    const timer = setInterval(() => setCalls([...(service()?.hostLog ?? [])]), 300);
    return () => clearInterval(timer);
  });
  const send = () => {
    let news: unknown = payload || undefined;
    try {
      news = payload && JSON.parse(payload);
    } catch {
      // not JSON, so the payload is sent as plain text
    }
    service()?.hostEmit?.(event, news);
  };
  return (
    <section className="host">
      <h2>医院 App 收到的调用</h2>
      <form
        onSubmit={submitted => {
          submitted.preventDefault();
          send();
        }}
      >
        <input aria-label="事件" value={event} onChange={changed => setEvent(changed.target.value)} />
        <input
          aria-label="内容"
          value={payload}
          placeholder="内容 (JSON)"
          onChange={changed => setPayload(changed.target.value)}
        />
        <button type="submit">发送事件</button>
      </form>
      <ol>
        {calls.map((call, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the log is append-only
          <li key={index}>
            <b>{call.op}</b> {short(call.arg)}
          </li>
        ))}
      </ol>
    </section>
  );
}

export const showLaunchPage = (element: HTMLElement) => createRoot(element).render(<LaunchPage />);
