using Vellumbra.Packer;

string root = AppContext.BaseDirectory;
while (!File.Exists(Path.Combine(root, "Vellumbra.slnx")))
{
    root = Path.GetDirectoryName(root) ?? throw new DirectoryNotFoundException($"{AppContext.BaseDirectory} lies outside the source tree.");
}

string artifacts = Directory.CreateDirectory(Path.Combine(root, "artifacts")).FullName;
var problems = new ContentPacker(Path.Combine(root, "content")).Pack(Path.Combine(artifacts, "content.pack"));
foreach (var problem in problems)
{
    Console.Error.WriteLine(problem);
}

return problems.Count == 0 ? 0 : 1;
