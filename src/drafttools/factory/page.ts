import script from "./pageScript.js?raw";

const ESCAPED: Record<string, string> = { "&": "&amp;", "<": "&lt;", ">": "&gt;", '"': "&quot;", "'": "&#39;" };

export const escapeHtml = (text: string): string => text.replace(/[&<>"']/g, (sign) => ESCAPED[sign] ?? sign);

const STYLE = `
  * { box-sizing: border-box }
  body { margin: 0; padding: 14px; background: #fff; color: #16161a; font: 15px/1.5 system-ui, sans-serif }
  h1 { margin: 0 0 10px; font-size: 1.1rem }
  table { width: 100%; margin-block: 10px; border-collapse: collapse }
  th, td { padding: 6px; border: 1px solid #d6d6de; text-align: start }
  input, button { padding: 6px 8px; font: inherit }
  button { border: 0; border-radius: 6px; background: #16161a; color: #fff }
  label { display: flex; align-items: center; gap: 8px; min-height: 40px }
  form { display: flex; flex-wrap: wrap; gap: 6px }
  form input { flex: 1; min-width: 90px }
  .done { opacity: 0.6; text-decoration: line-through }
  tfoot, .sum { font-weight: bold }
`;

/** Outside of its frame, which has no origin, the page could reach what belongs to the app. */
const SANDBOX_GUARD = `
  try {
    if (self.origin !== "null") {
      document.body.innerHTML = "<p>هذه الأداة تعمل فقط داخل بيئة معزولة.</p>";
      window.stop();
    }
  } catch {}
`;

/** Its scripts are its own; it loads and sends nothing. */
const POLICY = "default-src 'none'; script-src 'unsafe-inline'; style-src 'unsafe-inline'; form-action 'none'";

/** A whole page that runs one tool. The texts in `content` are escaped already, so none of them can end a script. */
export const toolPage = (title: string, content: object): string => `<!doctype html>
<html lang="ar" dir="rtl">
<head>
<meta charset="utf-8">
<meta http-equiv="Content-Security-Policy" content="${POLICY}">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${escapeHtml(title)}</title>
<style>${STYLE}</style>
</head>
<body>
<h1>${escapeHtml(title)}</h1>
<main></main>
<script>${SANDBOX_GUARD}</script>
<script>const content = ${JSON.stringify(content)};
${script}</script>
</body>
</html>`;
