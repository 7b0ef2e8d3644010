using Vellumbra.Benchmarks;

// Each row is a ratio or a plain amount, so that it says the same on any machine.
var rows = Stepping.Rows().ToList();
foreach (var row in rows)
{
    Console.WriteLine($"{(row.IsGood ? "  " : "! ")}{row.What,-50} {row.Result,22}   aim {row.Aim}");
}

return rows.All(row => row.IsGood) ? 0 : 1;
