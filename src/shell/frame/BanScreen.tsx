/*
 * Fills the screen with the notice of a ban and the message it is given.
 */
import "./frame.css";

export function BanScreen({ message }: { message: string }) {
  return (
    <div className="v2 zv-lit sk-ban-screen" dir="rtl">
      <div className="sk-ban-box">
        <span aria-hidden="true">🚫</span>
        <h1>تم حظرك</h1>
        <p>{message}</p>
      </div>
    </div>
  );
}
