CREATE TABLE IF NOT EXISTS fact (name TEXT PRIMARY KEY, value) WITHOUT ROWID;

-- Accounts

CREATE TABLE IF NOT EXISTS player (
    id TEXT PRIMARY KEY,
    uid INTEGER UNIQUE,
    name TEXT,
    avatar TEXT,
    seconds INTEGER,        -- spent in rooms
    signed_out INTEGER,
    registered INTEGER,
    public_key BLOB,
    last_item INTEGER,      -- ids of items are counted up and never used again
    season INTEGER,         -- the one that his statistics count for; the next begins with his next sign-in
    experience INTEGER      -- what he may still add to his level
) WITHOUT ROWID;
CREATE INDEX IF NOT EXISTS player_of_avatar ON player (avatar);
CREATE TABLE IF NOT EXISTS played (player TEXT, what TEXT, seconds INTEGER, PRIMARY KEY (player, what)) WITHOUT ROWID;  -- in rooms, when it began
CREATE TABLE IF NOT EXISTS ticket (hash BLOB PRIMARY KEY, player TEXT, version TEXT, locale TEXT, device TEXT, expires INTEGER) WITHOUT ROWID;
CREATE INDEX IF NOT EXISTS expired_ticket ON ticket (expires);
CREATE INDEX IF NOT EXISTS ticket_of_player ON ticket (player, expires);
CREATE TABLE IF NOT EXISTS used_proof (nonce BLOB PRIMARY KEY, expires INTEGER) WITHOUT ROWID;
CREATE INDEX IF NOT EXISTS expired_proof ON used_proof (expires);
CREATE TABLE IF NOT EXISTS avatar (id TEXT PRIMARY KEY, picture BLOB);
CREATE TABLE IF NOT EXISTS file (player TEXT, name TEXT, content BLOB, PRIMARY KEY (player, name)) WITHOUT ROWID;

-- Friends and private conversations. Both have a row for each of the two players.

CREATE TABLE IF NOT EXISTS relation (player TEXT, other TEXT, status INTEGER, changed INTEGER, PRIMARY KEY (player, other)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS conversation (
    player TEXT,
    other TEXT,
    unread INTEGER,
    hidden INTEGER,         -- lines up to this one are deleted for him
    last INTEGER,           -- his latest line
    PRIMARY KEY (player, other)
) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS line (id INTEGER PRIMARY KEY AUTOINCREMENT, pair TEXT, sender TEXT, text TEXT, time INTEGER, read INTEGER);
CREATE INDEX IF NOT EXISTS line_of_pair ON line (pair, id);

-- Clans

CREATE TABLE IF NOT EXISTS clan (id TEXT PRIMARY KEY, name TEXT, tag TEXT, type INTEGER, avatar TEXT, created INTEGER, places INTEGER, description TEXT, season INTEGER, version INTEGER) WITHOUT ROWID;
CREATE UNIQUE INDEX IF NOT EXISTS clan_name ON clan (name COLLATE NOCASE);
CREATE UNIQUE INDEX IF NOT EXISTS clan_tag ON clan (tag COLLATE NOCASE);
CREATE TABLE IF NOT EXISTS clan_member (player TEXT PRIMARY KEY, clan TEXT, role INTEGER, joined INTEGER, chat_read INTEGER, log_read INTEGER) WITHOUT ROWID;
CREATE INDEX IF NOT EXISTS member_of_clan ON clan_member (clan, joined);
CREATE TABLE IF NOT EXISTS clan_request (
    id TEXT PRIMARY KEY,
    clan TEXT,
    player TEXT,
    sender TEXT,            -- of an invitation the member, else the player himself
    invitation INTEGER,
    created INTEGER,
    closed INTEGER,         -- 0 while it is open; a closed one stays until the other side has seen it
    UNIQUE (clan, player, invitation, closed)
) WITHOUT ROWID;
CREATE INDEX IF NOT EXISTS request_of_player ON clan_request (player, invitation);
CREATE TABLE IF NOT EXISTS clan_entry (id INTEGER PRIMARY KEY AUTOINCREMENT, clan TEXT, log INTEGER, author TEXT, time INTEGER, content BLOB);
CREATE INDEX IF NOT EXISTS entry_of_clan ON clan_entry (clan, log, id);

-- Belongings

CREATE TABLE IF NOT EXISTS money (player TEXT, currency INTEGER, cents INTEGER, PRIMARY KEY (player, currency)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS item (
    player TEXT,
    id INTEGER,
    definition INTEGER,
    quantity INTEGER,
    flags INTEGER,
    date INTEGER,
    properties BLOB,        -- a PlayerInventoryItem with nothing else in it
    PRIMARY KEY (player, id)
) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS coupon_use (coupon TEXT, player TEXT, PRIMARY KEY (coupon, player)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS receipt (token TEXT PRIMARY KEY, player TEXT, product TEXT, time INTEGER) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS ad_reward (player TEXT, time INTEGER);
CREATE INDEX IF NOT EXISTS ad_reward_of_player ON ad_reward (player, time);
CREATE TABLE IF NOT EXISTS match_reward (player TEXT, match TEXT, kind TEXT, until INTEGER, ranked INTEGER, PRIMARY KEY (player, match, kind)) WITHOUT ROWID;

-- Statistics. What has no row has its first value.

CREATE TABLE IF NOT EXISTS stat (player TEXT, season INTEGER, name TEXT, value INTEGER, PRIMARY KEY (player, season, name)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS clan_stat (clan TEXT, player TEXT, name TEXT, value INTEGER, PRIMARY KEY (clan, player, name)) WITHOUT ROWID;  -- the clan's own without player
CREATE TABLE IF NOT EXISTS match (id TEXT PRIMARY KEY, finished INTEGER, record BLOB) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS match_of (subject TEXT, battle INTEGER, finished INTEGER, match TEXT, PRIMARY KEY (subject, battle, finished, match)) WITHOUT ROWID;

-- Game events

CREATE TABLE IF NOT EXISTS event_progress (
    player TEXT,
    event TEXT,
    points INTEGER,
    free INTEGER,           -- levels whose rewards he has got
    gold INTEGER,
    PRIMARY KEY (player, event)
) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS challenge_progress (player TEXT, challenge TEXT, points INTEGER, PRIMARY KEY (player, challenge)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS challenge_change (code TEXT PRIMARY KEY, action TEXT, target INTEGER) WITHOUT ROWID;

-- The shop and the rating of the game

CREATE TABLE IF NOT EXISTS rating (player TEXT PRIMARY KEY, record BLOB, rewarded INTEGER) WITHOUT ROWID;

-- The market. Prices in hundredths.

CREATE TABLE IF NOT EXISTS request (
    id TEXT PRIMARY KEY,
    player TEXT,
    type INTEGER,
    definition INTEGER,
    cents INTEGER,
    created INTEGER,
    quantity INTEGER,
    item BLOB,              -- of a sale: what the sold item carries
    state INTEGER,          -- 0 being created, 1 open, 2 being cancelled
    sale TEXT               -- of a purchase of one certain sale: that sale
) WITHOUT ROWID;
CREATE INDEX IF NOT EXISTS request_of_definition ON request (definition, state, type, cents, created);
CREATE INDEX IF NOT EXISTS request_of_player ON request (player);
CREATE TABLE IF NOT EXISTS closed_request (id TEXT PRIMARY KEY, player TEXT, closed INTEGER, type INTEGER, reason INTEGER, record BLOB) WITHOUT ROWID;
CREATE INDEX IF NOT EXISTS closed_request_of_player ON closed_request (player, closed);

CREATE TABLE IF NOT EXISTS found_match (id TEXT PRIMARY KEY, time INTEGER, players BLOB) WITHOUT ROWID;  -- the ids are never used again
CREATE TABLE IF NOT EXISTS counter (day INTEGER, category TEXT, event TEXT, value INTEGER, PRIMARY KEY (day, category, event)) WITHOUT ROWID;
