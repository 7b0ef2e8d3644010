using Vellumbra.Benchmarks;

if (args is [Pages.FirstOpenings])
{
    Pages.OpenAll();
    return 0;
}

// Each row is a ratio or a plain amount, so that it says the same on any machine.
var isGood = true;
foreach (var row in Stepping.Rows().Concat(Battles.Rows()).Concat(Drawing.Rows()).Concat(Pages.Rows()).Concat(Saving.Rows()).Concat(Starting.Rows()))
{
    Console.WriteLine($"{(row.IsGood ? "  " : "! ")}{row.What,-50} {row.Result,22}   aim {row.Aim}");
    isGood &= row.IsGood;
}

return isGood ? 0 : 1;
