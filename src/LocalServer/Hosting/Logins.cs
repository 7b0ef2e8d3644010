using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using Vellumbra.LocalServer.Storage;

namespace Vellumbra.LocalServer.Hosting;

/// <summary>
/// Who asks. The first login of an id binds it to the secret that comes with it; from then on nobody else gets in. Tokens live
/// as long as the server: a game whose token is gone logs in again.
/// </summary>
internal sealed class Logins(Database database, TimeProvider clock)
{
    private static readonly TimeSpan TokenLife = TimeSpan.FromHours(24);

    /// <summary>By the header that brings them.</summary>
    private readonly ConcurrentDictionary<string, (string Player, DateTimeOffset End)> tokens = new();

    public void Map(Routes routes)
    {
        routes.Get("auth/challenge/{player}", _ => GetNumber(), isOpen: true);
        routes.Post("auth/token", call => LogIn(call.Read<TokenRequest>()), isOpen: true);
    }

    public string? PlayerOf(string? authorization) =>
        authorization != null && tokens.TryGetValue(authorization, out var token) && token.End > clock.GetUtcNow() ? token.Player : null;

    /// <summary>Which server this is: a game that plays on several keeps apart what each must hear.</summary>
    private long GetNumber()
    {
        if (database.Number("pragma application_id") == 0)
        {
            database.Run($"pragma application_id = {Random.Shared.Next(1, int.MaxValue)}");
        }

        return database.Number("pragma application_id");
    }

    private string LogIn(TokenRequest login)
    {
        if (!Ids.IsId(login.Username) || string.IsNullOrEmpty(login.Password) || login.Password.Length > 1024)
        {
            throw new Refusal();
        }

        var secret = SHA256.HashData(Encoding.UTF8.GetBytes(login.Password));
        var known = database.Row("select secret from logins where player = $1", row => (byte[])row[0], login.Username);
        if (known == null && database.Number("select count(*) from players where id = $1 and is_human = 0", login.Username) == 0)
        {
            database.Run("insert into logins (player, secret) values ($1, $2)", login.Username, secret);
        }
        else if (known == null || !CryptographicOperations.FixedTimeEquals(known, secret))
        {
            throw new Refusal();
        }

        var now = clock.GetUtcNow();
        foreach (var old in tokens.Where(token => token.Value.End <= now))
        {
            tokens.TryRemove(old);
        }

        var text = Convert.ToHexString(RandomNumberGenerator.GetBytes(32));
        tokens[$"Bearer {text}"] = (login.Username, now + TokenLife);
        return text;
    }
}
