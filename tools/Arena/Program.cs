using Vellumbra.Arena;

// jobs   Which jobs win, at some levels.
// creeps How heroes fare on the first tiles of the worlds.
return args switch
{
    ["jobs", .. var levels] => Run(() => JobTable.Print(levels.Length > 0 ? [.. levels.Select(int.Parse)] : [10, 60, 300])),
    ["creeps"] => Run(CreepTable.Print),
    _ => Fail(),
};

static int Run(Action work)
{
    work();
    return 0;
}

static int Fail()
{
    Console.Error.WriteLine("Usage: jobs [LEVEL...] | creeps");
    return 1;
}
