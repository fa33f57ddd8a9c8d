// Rooms: `records` (what is saved, and what can be done to it), `list`, `detail` (one record, read or corrected),
// `illustrations` (the finder, and the picks for a sermon), `images` (the studio).

