using System.Security.Cryptography;
using System.Text.Json;

namespace Vellumbra.Core;

/// <summary>
/// Who this installation is: random values made at the first start and kept in files that only the player can read.
/// The account is bound to them.
/// </summary>
public sealed class Installation
{
    /// <summary>The file and its copy: without one of them the saved game could not be read any more.</summary>
    private static readonly string[] FileNames = ["installation.json", "installation.copy.json"];

    /// <summary>Names the device, and the player as long as no other account is linked.</summary>
    public string DeviceId { get; set; } = Guid.NewGuid().ToString("N");

    /// <summary>Proves to the game server that a login id is this player's.</summary>
    public string LoginSecret { get; set; } = Convert.ToBase64String(RandomNumberGenerator.GetBytes(32));

    public string FilePassword { get; set; } = Convert.ToBase64String(RandomNumberGenerator.GetBytes(32));

    public byte[] FileSalt { get; set; } = RandomNumberGenerator.GetBytes(13);

    /// <summary>From the data folder, where they are made at its first use. A game without one has values that end with it.</summary>
    /// <exception cref="InvalidDataException">The file and its copy are damaged. Making new ones would lose the account.</exception>
    public static Installation Current => Engine.Current.Own<Known>().Values.Value;

    private static Installation Load()
    {
        if (JsonFileStore.DataFolder is not { } dataFolder)
        {
            return new Installation();
        }

        var files = Array.ConvertAll(FileNames, name => Path.Combine(dataFolder, name));
        var read = Array.ConvertAll(files, Read);
        var values = read[0] ?? read[1];
        if (values == null && files.Any(File.Exists))
        {
            throw new InvalidDataException($"{files[0]} is damaged, and so is its copy. They tie this computer to your account: bring one of them back, or delete both to begin anew.");
        }

        values ??= new Installation();
        foreach (var (file, _) in files.Zip(read).Where(one => one.Second == null))
        {
            JsonFileStore.Replace(file, ModelJson.Write(values, indented: true), onlyForOwner: true);
        }

        return values;
    }

    private static Installation? Read(string file)
    {
        try
        {
            return File.Exists(file) && ModelJson.Read<Installation>(JsonFileStore.ReadText(file)) is { DeviceId.Length: > 0, LoginSecret.Length: > 0, FilePassword.Length: > 0, FileSalt.Length: > 0 } values
                ? values
                : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private sealed class Known
    {
        public Lazy<Installation> Values { get; } = new(Load);
    }
}
