using Vellumbra;
using Vellumbra.Content;
using Vellumbra.Packer;

// Without arguments: packs the content folder. --sheet FILE [PREFIX] also draws all pictures, or those whose names begin so, on one PNG.
var artifacts = Directory.CreateDirectory(Path.Combine(SourceTree.Root, "artifacts")).FullName;
using var turn = WaitForTurn(Path.Combine(artifacts, "content.lock"));
var packFile = Path.Combine(artifacts, ContentPack.FileName);
var problems = new ContentPacker(Path.Combine(SourceTree.Root, "content"), Path.Combine(artifacts, "content-cache")).Pack(packFile);
foreach (var problem in problems)
{
    Console.Error.WriteLine(problem);
}

if (problems.Count > 0)
{
    return 1;
}

if (args is ["--sheet", var file, .. var prefix])
{
    using var pack = ContentPack.Open(packFile);
    ContactSheet.Draw(pack, prefix.FirstOrDefault(""), file);
}

return 0;

// Two builds of one source tree may run at the same time.
static FileStream WaitForTurn(string file)
{
    while (true)
    {
        try
        {
            return new FileStream(file, FileMode.Create, FileAccess.Write, FileShare.None);
        }
        catch (IOException) when (File.Exists(file))
        {
            Thread.Sleep(50);
        }
    }
}
