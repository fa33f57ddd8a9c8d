export * from './ai'; // `ai.db`: research items and their history.
export * from './book'; // `book.db`: resources, lexicons, search history and flags.
export * from './documents'; // The library's books, page by page.
export * from './domains'; // Sermons, ideas, library and catalog, with revisions and the sermon queue.
export * from './images'; // A database's file in the browser: its image and the blocks changed since.
export * from './modules'; // One database for each installed module.
export * from './records'; // Lists of records and pictures that need no SQL.
export * from './sqlite'; // The engine, and the one way to a database on every runtime.
export * from './startup'; // Opening the stores: migrations, and what older versions left.
