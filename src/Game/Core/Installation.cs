using System.Security.Cryptography;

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

    /// <summary>A game without a data folder has values that end with it.</summary>
    public static Installation Current => Engine.Current.Own<Installation>();

    /// <summary>Reads the values of the data folder, or makes them at its first use. Before that, nothing can be enciphered.</summary>
    /// <exception cref="InvalidDataException">The file is damaged. Making a new one would lose the account.</exception>
    public static void Load()
    {
        if (JsonFileStore.DataFolder is not { } dataFolder)
        {
            return;
        }

        var path = Path.Combine(dataFolder, FileName);
        Installation? values = null;
        if (File.Exists(path))
        {
            try
            {
                values = ModelJson.Read<Installation>(File.ReadAllText(path), path);
            }
            catch (System.Text.Json.JsonException)
            {
            }

            if (values is not { DeviceId.Length: > 0, LoginSecret.Length: > 0, FilePassword.Length: > 0, FileSalt.Length: > 0 })
            {
                throw new InvalidDataException($"{path} is damaged. It ties this computer to your account: bring it back from a copy, or delete it to begin anew.");
            }
        }
        else
        {
            values = new Installation();
            JsonFileStore.Replace(path, ModelJson.Write(values, indented: true), onlyForOwner: true);
        }

        Engine.Current.SetOwn(values);
    }
}
