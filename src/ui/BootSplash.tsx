import "./BootSplash.css";

/** Covers everything while the app gets ready; drawn like the splash of the page itself, which it follows. */
export function BootSplash({ label = "جارٍ تجهيز زورفا" }: { label?: string }) {
  return (
    <main className="zv-boot" role="status" aria-label={label}>
      <img src="/assets/zorva-lockup.svg" alt="زورفا" aria-label="زورفا" />
      <span className="zv-boot-track" aria-hidden="true" />
      <p>الشبكة بطيئة، ما زلنا نحاول…</p>
    </main>
  );
}
