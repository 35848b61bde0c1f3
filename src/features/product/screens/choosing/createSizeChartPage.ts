import { theme } from '@/ui/theme';

const HTML_DOCUMENT = /<html[^>]*>[\s\S]*<\/html>/i;

/** Returns the size chart as an HTML page. The backend sends either a whole page or only a table. */
export const createSizeChartPage = (chart: string) =>
  HTML_DOCUMENT.test(chart)
    ? chart
    : `<!doctype html>
<html lang="en">
<head>
<meta name="viewport" content="width=device-width, initial-scale=1.0, maximum-scale=1.0, user-scalable=no">
<style>
body { margin: 0; padding: 16px; box-sizing: border-box; width: 100%; -webkit-text-size-adjust: 100%;
  font: 400 14px "${theme.typography.fontFamily}", sans-serif; font-synthesis: none }
h1, h2, h3, th, b, strong { font-family: "${theme.typography.fontFamilyBold}", sans-serif }
img { max-width: 100%; height: auto }
table { width: 100% }
div { width: 100%; overflow-wrap: break-word }
</style>
</head>
<body><div>${chart}</div></body>
</html>`;
