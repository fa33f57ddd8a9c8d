export { helpEntryOrGenerated } from './controlHelp';
