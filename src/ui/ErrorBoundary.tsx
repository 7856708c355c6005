/*
 * Catches what its children throw while drawing and moves between fine, healing and broken. A
 * first failure is followed by one automatic attempt; another one before a quiet stretch has
 * passed leads to a card with ways on. React calls `getDerivedStateFromError` first, which always
 * says broken, and then `componentDidCatch`, which reports the error and may turn that into
 * healing. The timers and the `retried` flag decide whether the next failure heals by itself.
 */
import { TriangleAlert } from "lucide-react";
import { Component, type ErrorInfo, type ReactNode } from "react";
import { errorFingerprint, reportError, toError } from "../core/errors/report";
import { LostPart } from "../core/parts";
import { restartPage } from "../core/restart";
import { BootSplash } from "./BootSplash";
import { Pill } from "./buttons";
import { Actions } from "./fields";
import "./ErrorBoundary.css";

const HEAL_AFTER = 450;
/**
 * So many milliseconds the children must stay drawn after a recovery before the next failure may
 * heal by itself again.
 */
const CALM_AFTER = 6000;

const CARD_CLASSES = { inline: "rc-card", layer: "rc-card is-layer", whole: "rc-card is-full" };
const WAYS_OUT = { inline: "العودة للرئيسية", layer: "إغلاق", whole: "إعادة فتح التطبيق" };

interface ErrorBoundaryProps {
  scope?: string;
  /** in place of the children, or of a layer with its own way back; without it the boundary covers the screen */
  variant?: "inline" | "layer";
  /** the way out of what stays broken. Without it the app starts again, and a layer draws nothing. */
  onHome?: (() => void) | undefined;
  /** stands in the place of what is broken, without any offer */
  instead?: ReactNode;
  /** what the children draw: once that is something else, they are tried again */
  about?: unknown;
  children?: ReactNode;
}

interface ErrorBoundaryState {
  is: "fine" | "healing" | "broken";
  code: string;
}

/** Draws a failed section again by itself once, then offers the ways on. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, ErrorBoundaryState> {
  override state: ErrorBoundaryState = { is: "fine", code: "" };
  /**
   * True once the automatic attempt is spent. A calm stretch or `retry` gives it back.
   */
  private retried = false;
  private healTimer: number | undefined;
  private calmTimer: number | undefined;

  static getDerivedStateFromError(thrown: unknown): ErrorBoundaryState {
    const { message, stack = "" } = toError(thrown);
    return { is: "broken", code: errorFingerprint(message.slice(0, 300), stack.slice(0, 1500)) };
  }

  override componentDidCatch(thrown: unknown, { componentStack }: ErrorInfo) {
    // A failure ends the quiet stretch. Left running, the timer would give the automatic attempt
    // back although the children had just failed: a failure 5900 ms after healing has to show the
    // card.
    clearTimeout(this.calmTimer);
    reportError(this.props.scope ?? "app", thrown, componentStack ?? "");
    if (thrown instanceof LostPart) {
      // Comes on top of the timed attempt. Adding the same function twice registers it once, so
      // repeated failures don't pile up listeners.
      addEventListener("online", this.retry);
      // Once a restart is under way there is no point in healing, so no timer is set.
      if (thrown.gone && restartPage()) return;
    }
    if (this.retried) return;
    this.retried = true;
    this.setState({ is: "healing" });
    this.healTimer = window.setTimeout(() => this.setState({ is: "fine" }), HEAL_AFTER);
  }

  override componentDidUpdate({ about }: ErrorBoundaryProps, before: ErrorBoundaryState) {
    // Only a change of `about` while broken leads to a new attempt; during healing the timer is
    // already on its way to one.
    if (this.state.is === "broken" && about !== this.props.about) return this.retry();
    // The quiet stretch starts on the step back to fine, not on ordinary redraws, which would
    // otherwise set a new timer each time.
    if (before.is === "fine" || this.state.is !== "fine") return;
    this.calmTimer = window.setTimeout(() => {
      this.retried = false;
    }, CALM_AFTER);
  }

  override componentWillUnmount() {
    clearTimeout(this.healTimer);
    clearTimeout(this.calmTimer);
    removeEventListener("online", this.retry);
  }

  /**
   * An arrow function in a field keeps `this` when it is handed out as a listener or click
   * handler, and gives `removeEventListener` the same reference that was added.
   */
  private readonly retry = () => {
    removeEventListener("online", this.retry);
    this.retried = false;
    this.setState({ is: "fine" });
  };

  private readonly goHome = () => {
    const { onHome } = this.props;
    if (!onHome) return location.reload();
    // Back to fine before leaving: a boundary that stays mounted would otherwise go on showing its
    // card at the place `onHome` leads to.
    this.retry();
    onHome();
  };

  override render() {
    const { variant, onHome, instead, children } = this.props;
    const isInline = variant === "inline";
    if (this.state.is === "fine") return children;
    // Only undefined means that nothing was given, so `null` draws nothing in place of the broken
    // part, in healing as well.
    if (instead !== undefined) return instead;
    // A layer stays invisible while it heals, and for good when there is no `onHome` to close it
    // with.
    if (variant === "layer" && (this.state.is === "healing" || !onHome)) return null;
    if (this.state.is === "healing") return isInline ? <Waiting /> : <BootSplash label="نعيد تجهيز الشاشة" />;
    return (
      <section className={CARD_CLASSES[variant ?? "whole"]} role="alert">
        {variant ? (
          <span className="id-mark" aria-hidden="true">
            <TriangleAlert />
          </span>
        ) : (
          <img src="/assets/logo-mark.svg" alt="" />
        )}
        <h2>لم نتمكن من عرض هذا القسم</h2>
        <p>حدث خلل مؤقت. حسابك ورسائلك بأمان، ونسجّل الخلل تلقائياً ليُصلَح.</p>
        <Actions>
          <Pill kind="main" onClick={this.retry}>
            إعادة المحاولة
          </Pill>
          <Pill onClick={this.goHome}>{WAYS_OUT[variant ?? "whole"]}</Pill>
        </Actions>
        {this.state.code && <code dir="ltr">{this.state.code}</code>}
      </section>
    );
  }
}

function Waiting() {
  return (
    <div className="rc-wait" role="status">
      <span className="zv-dots" aria-hidden="true">
        <i />
        <i />
        <i />
      </span>
    </div>
  );
}
