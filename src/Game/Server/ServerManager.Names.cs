using Vellumbra.Text;

namespace Vellumbra.Server;

/// <summary>What the player is called.</summary>
public partial class ServerManager
{
    /// <summary>The player has not chosen a name yet.</summary>
    public bool IsGuest => PlayerInfo.Name.StartsWith(Names.Guest, StringComparison.Ordinal);

    /// <summary>Who invited the player.</summary>
    public PlayerInfo? Referrer => Engine.One<SocialManager>()?.ReferrerInfo;

    /// <summary>Asks a player who has no name yet for one. Who has one may be following an invitation.</summary>
    public void WelcomeGuest()
    {
        if (IsGuest)
        {
            TutorialDialogScript.Instance.ShowHappy(
                Referrer == null
                    ? "Mic check, testing testing 1...2...3.\n\nOh hi! You must be the new commander!\n\nFirst things first - what shall we call you?"
                    : $"Hi! It's me, {Markup.Literal(Referrer.Name)}! I'm so excited you accepted my invitation! I've come to help you get started and teach you the ropes!\n\nFirst things first - what should the world know you as?",
                ShowNameDialog).HideSkipButton();
        }
        else
        {
            Engine.One<SocialManager>()?.AnswerInvitation();
        }
    }

    public void ShowNameDialog()
    {
        var dialog = InputDialogScript.Instance.Show(PlayerInfo.Name, AcceptPlayerName).SetTitle("Enter Player Name").SetValidator(ValidatePlayerName, asksServer: true);
        if (IsGuest)
        {
            dialog.WithoutCloseButton();
        }
    }

    /// <summary>Others see the name that the server has: where somebody else has the player's already, he needs another.</summary>
    /// <param name="sent">What the player was called in the record that the server has just stored.</param>
    public void TakeServersName(string sent) => StartRoutine(nameof(TakeServersName), CompareNames(sent));

    /// <summary>What is wrong with the name, or null. Asks the server whether it is taken.</summary>
    public string? ValidatePlayerName(string name)
    {
        var upper = name.ToUpperInvariant();
        return upper.StartsWith("GUEST", StringComparison.Ordinal) ? "Please enter your name before continuing."
            : name.Length > Names.Longest ? $"Must be at most {Names.Longest} characters."
            : GameExtensions.IsBadWord(name) ? "Invalid name."
            : !string.IsNullOrWhiteSpace(GetPlayerIdFromName(upper)) ? "Name already in use."
            : null;
    }

    public void AcceptPlayerName(string name)
    {
        RenamePlayer(name);
        Engine.One<SocialManager>()?.AnswerInvitation();
    }

    /// <summary>Gives the player another name, here and on the server.</summary>
    public void RenamePlayer(string name)
    {
        (PlayerInfo.PreviousNames ??= []).Add(PlayerInfo.Name);
        PlayerInfo.Name = name.ToUpperInvariant();
        SavePlayerInfo(localOnly: true);
        SavePlayerInfo(PlayerInfo, localOnly: false, forceSyncFromServer: false);
        SaveTimer.AskNow();
    }

    private IEnumerator<Wait> CompareNames(string sent)
    {
        var asking = Task.Run(() => GetPlayerInfo(localOnly: false)?.Name);
        yield return Wait.For(asking);
        if (asking is not { IsCompletedSuccessfully: true, Result: { Length: > 0 } seen } || seen == sent || PlayerInfo.Name != sent)
        {
            yield break;
        }

        var wasGuest = IsGuest;
        if (!wasGuest && !seen.StartsWith(Names.Guest, StringComparison.Ordinal))
        {
            // He was here under an older name, and is known by that. Elsewhere he keeps the one that he has paid for.
            TransientNotifcationPopup.Instance.Show(Markup.Literal($"Somebody else here is called {sent}. The others know you as {seen}."));
            yield break;
        }

        PlayerInfo.Name = seen;
        SavePlayerInfo(localOnly: true);
        if (IsGuest && !wasGuest)
        {
            OkayDialog.Instance.Show($"Somebody else on this server is called {Markup.Literal(sent)}. What shall the others call you?", ShowNameDialog);
        }
    }
}
