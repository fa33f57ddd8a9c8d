// Loaded into each program that a start runs. One that outlived a killed start would write the files of the next.
const start = Number(new URL(import.meta.url).search.slice(1));
setInterval(() => {
  try {
    process.kill(start, 0);
  } catch {
    process.exit(1);
  }
}, 300).unref();
