/*
 * Hands out bonus codes and referral gifts as mail. Redeem checks a code against the content
 * tables and notes its use in the database. A referral has two stages: StartReferral records who
 * brought whom, and EndReferral marks that record active once the player has reached the level for
 * the bonus. Each of these steps sends its letters only if its database command changed a row, so
 * a repeated call that changes nothing brings no second gift.
 */
using Vellumbra.LocalServer.Hosting;
using Vellumbra.LocalServer.Storage;
using Vellumbra.Rules;

namespace Vellumbra.LocalServer.Calls;

/// <summary>Bonus codes, and what players get who bring others. All gifts come by mail.</summary>
internal sealed class Gifts(Database database, Players players, Mail mail, ServerContent content, TimeProvider clock)
{
    public void Map(Routes routes)
    {
        routes.Get("bonuscode/{code}/redeem/{player}", call => Redeem(call.Text("code"), call.Own()));
        routes.Get("socialdata/referral/start/{player}/{referrer}/{name}", call => StartReferral(call.Own(), call.Id("referrer")));
        routes.Get("socialdata/referral/end/{player}/{referrer}", call => EndReferral(call.Own(), call.Id("referrer")));
        routes.Get("socialdata/referral/of/{player}", call => database.Rows("select player from referrals where referrer = $1", row => row.GetString(0), call.Own()));

        // Without a platform that vouches for it, nobody may claim another's account.
        routes.Put<Done>("sociallogin/{switches}", _ => throw new Refusal());
    }

    private string Redeem(string text, string player)
    {
        var now = clock.GetUtcNow().UtcDateTime;
        // Case doesn't matter in what the player types. From here on the spelling in the table is
        // used, so differently typed forms share one count of uses.
        var code = content.Tables.BonusCodes?.Find(one => one.Code.Equals(text, StringComparison.OrdinalIgnoreCase))
            ?? throw new Refusal("There is no such code.");
        // The order matters: the last check is also the step that records the use, so a code
        // refused for an earlier reason isn't spent. With 100 uses allowed, the hundredth player
        // still finds 99 rows and passes. A default expiry date means no expiry, and a player who
        // isn't found passes the level check, since a comparison with null is false.
        var problem =
            code.ExpiresOn != default && code.ExpiresOn < now ? "This code has expired."
            : players.Find(player)?.CaptainLevel > code.MaxLevel ? "This code is for newer players."
            : database.Number("select count(*) from code_uses where code = $1", code.Code) >= code.MaxUses ? "This code has been used up."
            : database.Run("insert or ignore into code_uses (code, player, used) values ($1, $2, $3)", code.Code, player, now) == 0 ? "You have already used this code."
            : null;
        if (problem != null)
        {
            throw new Refusal(problem);
        }

        mail.Send(player, "Bonus code", $"Here is what {code.Code} holds for you.", code.Bonuses);
        return code.Code;
    }

    private Done StartReferral(string player, string referrer)
    {
        if (player == referrer || players.Find(referrer) == null)
        {
            throw new Refusal();
        }

        if (database.Run("insert or ignore into referrals (player, referrer) values ($1, $2)", player, referrer) > 0)
        {
            SendBoth(player, referrer, Invitations.Welcome, other => $"{other} has accepted your invitation", other => $"{other} has invited you");
        }

        return default;
    }

    private Done EndReferral(string player, string referrer)
    {
        // The player must have reached the level and must have been brought by this very referrer;
        // the update below looks at the player alone and relies on this check.
        if (players.Find(player) is not { CaptainLevel: >= Invitations.LevelOfBonus }
            || database.Number("select count(*) from referrals where player = $1 and referrer = $2", player, referrer) == 0)
        {
            throw new Refusal();
        }

        // Rows already active don't match, so a second call changes nothing and sends no letters.
        if (database.Run("update referrals set is_active = 1 where player = $1 and is_active = 0", player) > 0)
        {
            SendBoth(
                player, referrer, Invitations.Bonus,
                other => $"{other} has reached honour level {Invitations.LevelOfBonus}", _ => $"You have reached honour level {Invitations.LevelOfBonus}");
        }

        return default;
    }

    /// <summary>Each letter names the other one.</summary>
    private void SendBoth(string player, string referrer, List<ItemStack> items, Func<string, string> toReferrer, Func<string, string> toPlayer)
    {
        // The first letter goes to the referrer and names the player, the second goes the other
        // way; both carry the same items.
        Send(referrer, player, toReferrer);
        Send(player, referrer, toPlayer);

        void Send(string to, string about, Func<string, string> getSubject)
        {
            var name = (players.Find(about) ?? throw new Refusal()).Name;
            mail.Send(to, getSubject(name), $"Thank you for playing together! You find {name} among your friends.", items);
        }
    }
}
