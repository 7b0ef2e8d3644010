/*
 * Plays through the recruit popup by tapping its buttons: sending flyers for a recruit, then
 * hiring him, firing him or calling the next. Knock skips the flyers by placing a recruit of a
 * chosen talent in the shared hero manager and opening the popup on him. The tests then compare
 * things that must agree: the list of recruitable heroes, the player's gold and items, and what
 * the popup or a dialog shows.
 */
namespace Vellumbra.Tests.Heroes.Screens;

/// <summary>The door at which new heroes knock.</summary>
public class RecruitTests : ScreenFixture
{
    private static RecruitHeroPopupScript Popup => RecruitHeroPopupScript.Instance;

    [Fact]
    public void Ten_flyers_bring_a_recruit_and_gold_keeps_him()
    {
        Tap("HeroesButton");
        Tap("Recruit");
        // Nine flyers are one short of the price, so the first Send must end in the dialog; the
        // tenth makes the same tap succeed and leaves none.
        Give(ItemHelper.RECRUIT_REFRESH_ITEM_ID, 9);
        Tap("Send", Popup.RefreshItemBox.Object);
        Assert.StartsWith("Insufficient Recruit Flyers.", YesNoDialog.Instance.QuestionText.Text);
        Tap("Close");
        Give(ItemHelper.RECRUIT_REFRESH_ITEM_ID, 1);
        Tap("Send", Popup.RefreshItemBox.Object);
        var recruit = Assert.Single(Heroes.RecruitableHeroes);
        Assert.Equal(0, Count(ItemHelper.RECRUIT_REFRESH_ITEM_ID));
        Assert.False(Popup.RecruitableHeroInfoScript.RecruitHeroButton.CanUse);
        // The hire button can't be used right after the recruit arrives, so the taps on Hire below
        // need this time to pass.
        Game.Run(2);

        Gold = Popup.RecruitableHeroInfoScript.HireCost - 1;
        Tap("Hire");
        Assert.StartsWith("Insufficient Gold. Gold can be converted from Gems", YesNoDialog.Instance.QuestionText.Text);
        Tap("Close");
        Gold += 1;
        Tap("Hire");
        Assert.Equal((0, recruit), (Gold, Heroes.Heroes[^1]));
        Assert.True(Popup.SummonView.IsActive);
        Assert.Equal((true, false), (Popup.Newcomer.IsActive, Popup.ChooseSummonText.Object.IsActive));
        Game.Run(2);
        Assert.Equal((false, true), (Popup.Newcomer.IsActive, Popup.ChooseSummonText.Object.IsActive));
        Assert.True(Popup.RefreshHeroes(payTokens: false));
        Assert.Single(Heroes.RecruitableHeroes);
    }

    [Theory]
    [InlineData(TalentLevel.Talented, "Next", 0, 0)]
    [InlineData(TalentLevel.Gifted, "Next", 1, 0)]
    [InlineData(TalentLevel.Genius, "Next", 0, 1)]
    [InlineData(TalentLevel.Gifted, "Fire", 1, 0)]
    [InlineData(TalentLevel.Genius, "Fire", 0, 1)]
    public void Whoever_lets_a_rare_talent_go_is_asked_first_and_consoled(TalentLevel talent, string button, int gifted, int genius)
    {
        Give(ItemHelper.RECRUIT_REFRESH_ITEM_ID, 20);
        var recruit = Knock(talent);
        Hand.TapTwice(button);
        // A double tap lets a Talented recruit go without a question, while anyone above that
        // still stands there until Yes is tapped.
        Assert.Equal(talent > TalentLevel.Talented, Heroes.RecruitableHeroes.Contains(recruit));
        if (YesNoDialog.Instance.IsOpen)
        {
            Tap("Yes");
        }

        Assert.DoesNotContain(recruit, Heroes.RecruitableHeroes);
        // Next pays ten of the twenty flyers for a successor; Fire pays none.
        Assert.Equal(button == "Next" ? 10 : 20, Count(ItemHelper.RECRUIT_REFRESH_ITEM_ID));
        Assert.Equal((gifted, genius), (Count(ItemHelper.GIFTED_SKIP_ITEM_ID), Count(ItemHelper.BACKGROUND_CHANGE_ITEM_ID)));
    }

    /// <summary>The tutorial brings somebody to a door at which the player's own recruit stands.</summary>
    [Theory]
    [InlineData("Next", 2)]
    [InlineData("Fire", 1)]
    [InlineData("Hire", 1)]
    public void Who_waits_behind_another_is_not_let_go_with_him(string button, int left)
    {
        Gold = 1e12;
        Give(ItemHelper.RECRUIT_REFRESH_ITEM_ID, 10);
        var waiting = Knock(TalentLevel.Poor);
        // Knock replaces the whole list, so the second call pushes the first recruit out, and both
        // are put back here with the waiting one last.
        Heroes.SetRecruitableHeroes([Knock(TalentLevel.Talented), waiting]);
        Hand.TapTwice(button);
        Game.Run(3);
        // Next leaves two because a newcomer takes the front place, whereas Fire and Hire leave
        // the waiting recruit alone.
        Assert.Equal((left, waiting), (Heroes.RecruitableHeroes.Count, Heroes.RecruitableHeroes[^1]));
        Assert.Same(Heroes.RecruitableHeroes[0], Popup.RecruitableHeroInfoScript.Hero);
    }

    [Fact]
    public void Nobody_pays_for_a_hero_whom_he_does_not_get()
    {
        // The same talent, name, background and job as the first hero make the recruit a double,
        // whom Hire must refuse.
        var recruit = Knock(FirstHero.TalentLevel);
        (recruit.Name, recruit.HeroBackground) = (FirstHero.Name, FirstHero.HeroBackground);
        recruit.ChangeJob(FirstHero.ActiveJob.Job);
        Gold = 1e12;
        Tap("Hire");
        Tap("Ok");
        while (Heroes.Heroes.Count < GameDefinitions.GetMaxHeroCount())
        {
            Hire("Archer");
        }

        // With a new name he is no double any more, so the refusal that follows comes from the
        // full roster.
        recruit.Name = "Somebody else";
        Tap("Hire");
        Assert.StartsWith("You have too many heroes.", OkayDialog.Instance.DialogText.Text);
        Assert.Equal((1e12, true), (Gold, Heroes.RecruitableHeroes.Contains(recruit)));
    }

    [Fact]
    public void Talents_that_the_player_does_not_want_leave_at_once()
    {
        Popup.Show();
        Tap("Choose");
        Assert.Equal(["Poor", "Mediocre", "Talented"], EnumSelectDialog.Instance.OptionTable.Object.GetAllBelow<SelectToggleItem>().Select(option => $"{option.Option}"));
        EnumSelectDialog.Instance.SelectAll();
        EnumSelectDialog.Instance.Close();
        Knock(TalentLevel.Poor);
        var last = Knock(TalentLevel.Talented);
        Assert.Empty(Heroes.RecruitableHeroes);
        var notice = Assert.Single(TransientNotifcationPopup.Instance.NotificationsGrid.Object.GetAllBelow<TransientNotificationScript>());
        Assert.Contains(last.Name, notice.DialogText.Text);
        // Arguments run from left to right, so Knock fills the list before Assert.Single reads it;
        // Gifted is not among the choices and stays.
        Assert.Same(Knock(TalentLevel.Gifted), Assert.Single(Heroes.RecruitableHeroes));
    }

    private static void Give(int item, double count) => Items.AddItem(item, count);

    private static double Count(int item) => Items.GetItemCount(item);

    private JobBasedHeroViewModel Knock(TalentLevel talent)
    {
        var recruit = HeroFactory.Instance.GetNewHero(Heroes.NextHeroId, talent, "me");
        Heroes.SetRecruitableHeroes([recruit]);
        Popup.Show();
        Game.Step();
        return recruit;
    }
}
