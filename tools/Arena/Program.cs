/*
 * Chooses one tool by the first argument and by how many arguments follow, and hands its work to
 * Run as a delegate. Whatever matches no pattern goes to Fail, which prints the help. The exit
 * code is 0 when the work returns and 1 after the help, so a script can tell the two apart.
 */
using Vellumbra.Arena;

// The names are case-sensitive and the counts must fit: "journey" without hours gets the help,
// while "jobs" and "zones" take any number of further words. Words are parsed only inside the
// delegate, so "jobs 20 x" throws from int.Parse within Run and prints no help.
return args switch
{
    ["jobs", .. var levels] => Run(() => JobTable.Print(levels.Length > 0 ? [.. levels.Select(int.Parse)] : [20, 200, 400, 600, 1000])),
    ["duels"] => Run(DuelTable.Print),
    ["dungeons"] => Run(DungeonTable.Print),
    ["players"] => Run(OpponentTable.Write),
    ["struggle"] => Run(StruggleTable.Print),
    ["bosses"] => Run(ZoneTable.PrintBosses),
    ["zones", var mode, .. var names] => Run(() => ZoneTable.PrintBattles(Enum.Parse<ZoneMode>(mode), names)),
    ["journey", var hours] => Run(() => Journey.Print(double.Parse(hours))),
    ["account", var honour, var folder] => Run(() => Accounts.Write(int.Parse(honour), folder)),
    ["monkey", var honour, var seed, var minutes] => Run(() => Accounts.Torment(int.Parse(honour), int.Parse(seed), int.Parse(minutes))),
    ["teams", var battles, var folder] => Run(() => Balance.WriteTeams(int.Parse(battles), folder)),
    ["league", var battles, var folder] => Run(() => Balance.WriteLeague(int.Parse(battles), folder)),
    ["tables", var folder] => Run(() => Balance.WriteJobs(folder)),
    ["orbs"] => Run(() => Tables.Write("item_definitions/ItemDefinitions_MasteryOrbs", MasteryOrbs.MakeAll())),
    _ => Fail(),
};

// Catches nothing: an exception from the work leaves the program before 0 can be returned.
static int Run(Action work)
{
    work();
    return 0;
}

// Writes to the error stream, so a redirected table never contains the help. The text isn't
// derived from the patterns above, so a new command needs its line here too.
static int Fail()
{
    Console.Error.WriteLine("""
        jobs [LEVEL...]             prints what each job and its spell count for in a team
        bosses                      prints how strong the bosses of each castle are, and those of the tiles before it
        zones MODE [NAME...]        prints which heroes win the castle of each zone, how they fare on the tiles before it, and how long it takes
        duels                       prints how long players' teams fight, and how often time runs out
        dungeons                    prints which heroes win each rank of the dungeons
        struggle                    prints how the endless struggle goes
        journey HOURS               plays a new account for so long, and prints when each milestone comes
        account HONOUR DIR          makes a saved game of a player who has come so far
        monkey HONOUR SEED MINUTES  presses buttons at random in such a game, and prints what broke
        teams BATTLES DIR           writes tables of battles between heroes who have learnt everything
        league BATTLES DIR          the same of the local server's own players
        tables DIR                  writes what each job becomes, and its skill tree with weaker masteries
        players                     writes the opponents of the local server
        orbs                        writes the table of the mastery orbs
        """);
    return 1;
}
