using System.Security.Cryptography;
using System.Text.Json;

namespace Vellumbra.Core;

/// <summary>
/// Who this installation is: random values made at the first start and kept in a file that only the player can read.
/// The account is bound to them.
/// </summary>
public sealed class Installation
{
    private const string FileName = "installation.json";

    /// <summary>Names the device, and the player as long as no other account is linked.</summary>
    public string DeviceId { get; set; } = Guid.NewGuid().ToString("N");

    /// <summary>Proves to the game server that a login id is this player's.</summary>
    public string LoginSecret { get; set; } = Convert.ToBase64String(RandomNumberGenerator.GetBytes(32));

    public string FilePassword { get; set; } = Convert.ToBase64String(RandomNumberGenerator.GetBytes(32));

    public byte[] FileSalt { get; set; } = RandomNumberGenerator.GetBytes(13);

    /// <summary>From the data folder, where they are made at its first use. A game without one has values that end with it.</summary>
    /// <exception cref="InvalidDataException">The file is damaged. Making a new one would lose the account.</exception>
    public static Installation Current => Engine.Current.Own<Known>().Values.Value;

    private static Installation Load()
    {
        if (JsonFileStore.DataFolder is not { } dataFolder)
        {
            return new Installation();
        }

        var path = Path.Combine(dataFolder, FileName);
        if (!File.Exists(path))
        {
            var values = new Installation();
            JsonFileStore.Replace(path, ModelJson.Write(values, indented: true), onlyForOwner: true);
            return values;
        }

        try
        {
            if (ModelJson.Read<Installation>(File.ReadAllText(path)) is { DeviceId.Length: > 0, LoginSecret.Length: > 0, FilePassword.Length: > 0, FileSalt.Length: > 0 } values)
            {
                return values;
            }
        }
        catch (JsonException)
        {
        }

        throw new InvalidDataException($"{path} is damaged. It ties this computer to your account: bring it back from a copy, or delete it to begin anew.");
    }

    private sealed class Known
    {
        public Lazy<Installation> Values { get; } = new(Load);
    }
}
