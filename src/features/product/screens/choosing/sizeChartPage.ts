import { theme } from '@/ui/theme';

const WHOLE_PAGE = /<html[^>]*>[\s\S]*<\/html>/i;

/** The services send a page of its own or only a table, which then gets one. */
export const sizeChartPage = (chart: string) =>
  WHOLE_PAGE.test(chart)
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
