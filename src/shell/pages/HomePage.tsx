/*
 * Puts the home page together from a greeting, the connection and role, recent chats, services and
 * the latest posts. The page itself reads no store and passes nothing down; the parts defined here
 * subscribe to what they need, so a change of the name, for example, doesn't redraw the whole
 * page.
 */
import { Newspaper, Shield } from "lucide-react";
import { roleTitle } from "../../core/people/roles";
import { useStore } from "../../core/store";
import { account, fresh, place } from "../../state/app";
import { useNews } from "../../state/fresh/news";
import { noI18n } from "../../ui/noI18n";
import { Row } from "../../ui/rows";
import { useOnline } from "../../ui/useOnline";
import { RecentChats } from "./home/RecentChats";
import { Services } from "./home/Services";
import "./home/home.css";

export function HomePage() {
  return (
    <div className="zv-page zv-home">
      <Greeting />
      <State />
      <RecentChats />
      <HomeServices />
      <LatestPosts />
    </div>
  );
}

/**
 * The name is a person's own text and not a phrase to translate, hence the noI18n mark. With dir
 * set to auto its own letters decide the direction, so a Latin name reads properly amid Arabic.
 */
function Greeting() {
  const name = useStore(account, ({ user }) => user.name);
  return (
    <header className="zv-hello">
      <span className="zv-slash" aria-hidden="true" />
      <div className="zv-head-text">
        <p>أهلاً بعودتك</p>
        <h1 dir="auto" {...noI18n(true)}>
          {name}
        </h1>
        <p>ماذا تريد أن تفعل اليوم؟</p>
      </div>
    </header>
  );
}

function State() {
  const online = useOnline();
  // A role for which roleTitle gives nothing leaves out the badge, while the connection shows for
  // everybody.
  const role = useStore(account, ({ user }) => roleTitle(user.role));
  return (
    <div className="zv-states">
      <span className={online ? "zv-state is-on" : "zv-state is-off"} role="status">
        {online ? "متصل" : "غير متصل"}
      </span>
      {role && (
        <span className="zv-state is-role">
          <Shield aria-hidden="true" />
          {role}
        </span>
      )}
    </div>
  );
}

function HomeServices() {
  const sections = useStore(fresh, ({ features }) => features.sections);
  return <Services sections={sections} news={useNews()} />;
}

function LatestPosts() {
  // One number feeds both the hint and the badge: at 3 the hint says that 3 new posts wait, at 0
  // it invites to open the updates instead.
  const { channel } = useNews();
  return (
    <Row
      icon={<Newspaper />}
      title="آخر المنشورات"
      hint={channel > 0 ? `منشورات جديدة بانتظارك: ${channel}` : "افتح التحديثات لترى الجديد"}
      badge={channel}
      onClick={() => place.go("updates")}
    />
  );
}
