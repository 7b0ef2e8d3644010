-- The tables of version 1.0
create table players (
    id text primary key, name text not null unique, info text not null, power real not null, level integer not null,
    is_human integer not null, updated integer not null, muted_until integer not null default 0) without rowid;
create table logins (player text primary key, secret blob not null) without rowid;
create table records (player text, kind text, record blob not null, primary key (player, kind));
create table chat (
    id integer primary key, room text not null, arrived integer not null, player text not null, stamp integer not null, line text not null,
    unique (player, stamp));
create table chat_reports (player text, line text, report text not null, primary key (player, line)) without rowid;
create table mail (
    id integer primary key, player text not null, mail text not null, was_read integer not null default 0,
    was_collected integer not null default 0, was_deleted integer not null default 0);
create table guilds (id text primary key, name text not null, guild text not null) without rowid;
create table guild_members (player text primary key, guild text not null, rank integer not null, joined integer not null) without rowid;
create table code_uses (code text, player text, used integer not null, primary key (code, player)) without rowid;
create table referrals (player text primary key, referrer text not null, is_active integer not null default 0) without rowid;
create table elo (
    league text, player text, rating integer not null, wins integer not null default 0, losses integer not null default 0,
    created integer not null, updated integer not null, opponent text, for_win integer not null default 0,
    for_lose integer not null default 0, for_draw integer not null default 0, primary key (league, player)) without rowid;
create table battles (
    id integer primary key, ranking text not null, attacker text not null, defender text not null, fought integer not null,
    winner integer not null, points integer not null, unique (ranking, attacker, fought));
create table rankings (
    id text primary key, kind text not null, world integer not null, name text not null, starts integer not null, ends integer not null,
    is_paid integer not null default 0) without rowid;
create table ranking_players (
    ranking text, player text, power real not null, points real not null, is_human integer not null, primary key (ranking, player)) without rowid;
create table prizes (ranking text, player text, primary key (ranking, player)) without rowid;
create table log (id integer primary key, line text not null);
create index players_power on players (is_human, power);
create index chat_arrived on chat (room, arrived);
create index mail_player on mail (player);
create index elo_rating on elo (league, rating);
create index battles_defender on battles (ranking, defender);
create index ranking_players_player on ranking_players (player);
