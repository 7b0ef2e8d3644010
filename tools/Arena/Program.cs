using Vellumbra.Arena;

return args switch
{
    ["jobs", .. var levels] => Run(() => JobTable.Print(levels.Length > 0 ? [.. levels.Select(int.Parse)] : [3, 20, 200, 600, 1000])),
    ["creeps"] => Run(CreepTable.Print),
    ["dungeons"] => Run(DungeonTable.Print),
    ["players"] => Run(OpponentTable.Write),
    ["struggle"] => Run(StruggleTable.Print),
    ["orbs"] => Run(() => Tables.Write("item_definitions/ItemDefinitions_MasteryOrbs", ServerManager.GetAllMasteryOrbs())),
    _ => Fail(),
};

static int Run(Action work)
{
    work();
    return 0;
}

static int Fail()
{
    Console.Error.WriteLine("""
        jobs [LEVEL...]  prints how often each job wins
        creeps           prints how often heroes win the first tiles
        dungeons         prints which heroes win each rank of the dungeons
        struggle         prints how the endless struggle goes
        players          writes the opponents of the local server
        orbs             writes the table of the mastery orbs
        """);
    return 1;
}
