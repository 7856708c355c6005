/** Where Android hides the way out: the dots at the top of the app's page. */
export function RestrictedSettingsIllustration({ samsung }: { samsung: boolean }) {
  // Horizontal centre of the dots in a drawing 220 wide: 190 is near the right edge, 30 near the
  // left. The menu entry follows, starting at 62 or 14, with its word at 134 or 86, the middle of
  // its 144 width. The arrow is a separate path for each side and starts 16 inwards of the dots,
  // at 174 or 46, so moving the dots means redrawing it too.
  const dots = samsung ? 190 : 30;
  return (
    <svg
      className="as-drawing"
      viewBox="0 0 220 150"
      role="img"
      aria-label="صفحة معلومات التطبيق: النقاط الثلاث في الأعلى ثم «السماح بالإعدادات المقيدة»"
    >
      <rect className="as-d-page" x="1" y="1" width="218" height="148" rx="14" />
      <text x="110" y="27">
        معلومات التطبيق
      </text>
      <rect className="as-d-row" x="14" y="100" width="192" height="17" rx="5" />
      <rect className="as-d-row" x="14" y="123" width="192" height="17" rx="5" />
      <rect className="as-d-hit" x={samsung ? 62 : 14} y="52" width="144" height="34" rx="9" />
      <text className="as-d-word" x={samsung ? 134 : 86} y="73">
        السماح بالإعدادات المقيدة
      </text>
      <circle className="as-d-dots" cx={dots} cy="22" r="14" />
      {[16, 22, 28].map((y) => (
        <circle key={y} className="as-d-dot" cx={dots} cy={y} r="1.9" />
      ))}
      <path className="as-d-way" d={samsung ? "M174 30q-14 4-13 17m-5-6 5 6 6-5" : "M46 30q14 4 13 17m5-6-5 6-6-5"} />
    </svg>
  );
}
