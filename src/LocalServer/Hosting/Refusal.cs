namespace Vellumbra.LocalServer.Hosting;

/// <summary>The server understands and says no. Some screens show the text to the player.</summary>
internal sealed class Refusal(string text = "", int status = 400) : Exception(text)
{
    public int Status { get; } = status;

    /// <summary>The token is missing, has expired, or is another player's: the game logs in again and asks once more.</summary>
    public static Refusal NotYours => new(status: 401);
}
