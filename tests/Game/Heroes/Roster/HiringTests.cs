/*
 * Follows heroes into and out of the player's roster: hiring, retiring, trading a background,
 * resetting mastery and drawing recruits. Where the player is asked first, the test answers
 * through YesNoDialog, and the change comes with YesClicked. For those dialogs the constructor
 * builds the interface and runs one step before each test. The checks then look at what hangs on a
 * hero, such as formations, item counts, party bonuses and ids.
 */
namespace Vellumbra.Tests.Heroes.Roster;

/// <summary>Who comes, who goes, and what the player is asked.</summary>
public class HiringTests : PlayerFixture
{
    public HiringTests()
    {
        Game.Canvas.Build("Interface");
        Game.Step();
    }

    [Fact]
    public void A_recruit_joins_the_first_formation_while_it_has_room()
    {
        // Captain level 4 leaves room for two heroes: the first recruit joins hero 0 in the
        // formation, the second is hired without a place. Asking for the second once more is
        // refused.
        Player.CaptainLevel = 4;
        var (first, second) = (Recruit(), Recruit());
        Heroes.SetRecruitableHeroes([first, second]);
        Assert.True(Heroes.HireHero(first, fromRecruitables: true));
        Assert.True(Heroes.HireHero(second, fromRecruitables: true));
        Assert.False(Heroes.HireHero(second, fromRecruitables: true));
        Assert.Equal([0, 1], Player.HeroFormations![FormationKey.PVE_1].HeroIdByPosition.Values);

        Restart();
        Assert.Equal([0, 1, 2], Heroes.Heroes.Select(hero => hero.Id));
        Assert.Empty(Heroes.RecruitableHeroes);
    }

    [Fact]
    public void Runes_strengthen_a_new_hero_from_the_first_moment_if_he_has_a_place()
    {
        Player.CaptainLevel = 4;
        Items.AddItem(Rune, 1, notify: false);
        var rune = Items.PlayerItems[^1].Id;
        Heroes.SaveFormation(FormationKey.PVE_1, new() { HeroIdByPosition = new() { [4] = 0 }, RuneIdByPosition = new() { [0] = rune, [1] = rune, [2] = rune } }, save: false);
        // Hero 0 holds one place, so the first of two equal archers gets the last free one and the
        // other stays outside. The difference in damage thus comes from the runes, and it has to
        // be there without a refresh by the test.
        var (placed, substitute) = (OutOfBox(), OutOfBox());
        Assert.True(Heroes.HireHero(placed, fromRecruitables: false));
        Assert.True(Heroes.HireHero(substitute, fromRecruitables: false));
        Assert.True(placed.Damage > substitute.Damage);

        // Until he is hired, he has the id of the first hero.
        static JobBasedHeroViewModel OutOfBox() =>
            HeroFactory.Instance.Build(HeroFactory.Instance.GetNewHeroModel(0, TalentLevel.Mediocre, HeroBackground.Vampire, FindJob("Archer").Id));
    }

    [Fact]
    public void Nobody_is_hired_twice()
    {
        // The recruit is made to match the first hero in name, background, talent and job. That
        // likeness is enough for a refusal, and he stays on offer.
        var recruit = Recruit();
        (recruit.Name, recruit.HeroBackground, recruit.TalentLevel) = (FirstHero.Name, FirstHero.HeroBackground, FirstHero.TalentLevel);
        recruit.ChangeJob(FirstHero.ActiveJob.Job);
        Heroes.SetRecruitableHeroes([recruit]);

        Assert.False(Heroes.HireHero(recruit, fromRecruitables: true));
        Assert.Same(recruit, Assert.Single(Heroes.RecruitableHeroes));
    }

    /// <summary>The run waits on another server, and goes on with the health that its heroes had.</summary>
    [Fact]
    public void A_recruit_is_not_taken_for_one_who_fell_in_a_run_and_has_retired()
    {
        // Hero 1 is no longer in the roster but still stands in the run with 0 health. With his id
        // a recruit would count as fallen, so hiring has to skip 1 and give out 2. The place on
        // server 78 has no run set, which must not disturb the search.
        var run = new ZoneProgressionData { CompletedTiles = [], BonusEffects = [], HeroHealthById = new() { [0] = 50, [1] = 0 } };
        OfflineGame.LogIn(new()
        {
            PlayerInfo = Player,
            StateLevelData = new() { PlayerId = "me", WorldProgress = [], PlacesByServer = new() { [77] = new() { ZoneProgress = run }, [78] = new() } },
        });

        var recruit = Recruit();
        Assert.True(Heroes.HireHero(recruit, fromRecruitables: false));
        Assert.Equal(2, recruit.Id);
    }

    [Fact]
    public void The_last_hero_stays()
    {
        Heroes.RetireHero(FirstHero, null, excludeTalentTokens: false);
        Assert.StartsWith("You cannot retire your last hero.", OkayDialog.Instance.DialogText.Text);
        Assert.False(YesNoDialog.Instance.IsOpen);
    }

    [Fact]
    public void A_hero_in_formations_leaves_them_after_two_questions()
    {
        var leaver = Hire("Archer");
        HeroFormation both = new() { HeroIdByPosition = new() { [0] = 0, [1] = leaver.Id }, RuneIdByPosition = [] };
        Heroes.SaveFormation(FormationKey.PVE_1, both, save: false);
        Heroes.SaveFormation(FormationKey.PVE_2, both, save: false);
        var books = Items.GetItemCount(ItemHelper.SKILL_BOOK_ITEM_ID);

        // A hero who stands in formations brings up two questions, and the first Yes does not
        // remove him yet.
        Heroes.RetireHero(leaver, null, excludeTalentTokens: false);
        YesNoDialog.Instance.YesClicked();
        Assert.Contains(leaver, Heroes.Heroes);
        YesNoDialog.Instance.YesClicked();

        Assert.Equal([FirstHero], Heroes.Heroes);
        Assert.Empty(FormationManager.GetFormationsWithHero(leaver.Id));
        Assert.Equal((books + 750, 2), (Items.GetItemCount(ItemHelper.SKILL_BOOK_ITEM_ID), Items.GetItemCount(ItemHelper.CERTIFICATE_ITEM_ID)));

        // DoRetireHero goes straight to the last question. The hero is already gone, so confirming
        // it pays nothing a second time and the certificates stay at 2.
        Heroes.DoRetireHero(leaver, null, excludeTalentTokens: false);
        YesNoDialog.Instance.YesClicked();
        Assert.Equal(2, Items.GetItemCount(ItemHelper.CERTIFICATE_ITEM_ID));
    }

    /// <summary>The first heroes often go before their player meets others.</summary>
    [Fact]
    public void Who_comes_after_heroes_who_retired_defends_in_their_place()
    {
        Hire("Archer");

        // The player has looked at himself as others see him.
        Heroes.GetFormation(FormationKey.CLASSIC_PVP_DEFENCE);
        Retire(FirstHero);
        // The hero who remains is put at place 4 of PVE_1, and the defence then shows that same
        // place filled.
        Heroes.GetFormation(FormationKey.PVE_1).HeroIdByPosition[4] = FirstHero.Id;
        Assert.Equal([4], Heroes.GetFormation(FormationKey.CLASSIC_PVP_DEFENCE).HeroIdByPosition.Keys);
        for (var i = 0; i < 9; i++)
        {
            Hire("Archer");
        }

        // Ten heroes are there by now, and the check fills nine places of the classic defence. One
        // more retirement leaves nine heroes, still enough for the five places of the other
        // defence.
        RankingService.CheckPvPFormations();
        Assert.Equal(9, Heroes.GetFormation(FormationKey.CLASSIC_PVP_DEFENCE).HeroIdByPosition.Count);
        Retire(FirstHero);
        Assert.Equal(5, Heroes.GetFormation(FormationKey.ELO_5V5_PVP_DEFENCE).HeroIdByPosition.Count);

        static void Retire(JobBasedHeroViewModel hero)
        {
            Heroes.DoRetireHero(hero, null, excludeTalentTokens: false);
            YesNoDialog.Instance.YesClicked();
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_an_orb_gives_the_party_leaves_with_the_hero_or_his_mastery(bool retires)
    {
        var holder = Hire("Archer");
        Heroes.SaveFormation(FormationKey.PVE_1, new() { HeroIdByPosition = new() { [0] = 0, [1] = holder.Id } }, save: false);
        Heroes.RefreshParty();
        var before = FirstHero.Health;
        Items.AddItem(Items.ItemIndex.Values.OfType<PartyStatMultiplierOrb>().First(orb => orb.StatMultipliers.ContainsKey(StatType.Health)).Id, 1, notify: false);
        holder.ActiveJob.MasteryOrbs[0] = Items.PlayerItems[^1].Id;
        Heroes.RefreshParty();
        Assert.True(FirstHero.Health > before);

        // Pays for the mastery reset, one of the two ways to leave.
        Items.AddItem(ItemHelper.SKILL_RESET_ITEM_ID, 1, notify: false);
        Action leave = retires ? () => Heroes.DoRetireHero(holder, null, excludeTalentTokens: false) : () => Heroes.ResetHeroMasteryTrees(holder, null, null);
        leave();
        YesNoDialog.Instance.YesClicked();
        // The test does not call RefreshParty after the hero has left, so retiring or resetting
        // has to take the bonus back from the others itself.
        Assert.Equal(before, FirstHero.Health);
    }

    [Fact]
    public void A_background_costs_its_owner_and_three_emblems()
    {
        var donor = Hire("Archer");
        // Without emblems the attempt ends before any question. With four, three are used up, one
        // remains and the donor leaves the roster.
        Heroes.ChangeHeroBackground(FirstHero, donor);
        Assert.False(YesNoDialog.Instance.IsOpen);

        Items.AddItem(ItemHelper.BACKGROUND_CHANGE_ITEM_ID, 4, notify: false);
        Heroes.ChangeHeroBackground(FirstHero, donor);
        YesNoDialog.Instance.YesClicked();
        Assert.Equal((HeroBackground.Vampire, 1, 1), (FirstHero.HeroBackground, Heroes.Heroes.Count, Items.GetItemCount(ItemHelper.BACKGROUND_CHANGE_ITEM_ID)));
    }

    /// <summary>Each premium draw without a rare talent makes the next one likelier.</summary>
    [Theory]
    [InlineData(TalentLevel.Talented, 9, 10)]
    [InlineData(TalentLevel.Genius, 9, 0)]
    [InlineData(TalentLevel.Gifted, 29, 9)]
    public void The_meter_fills_until_a_rare_talent_comes(TalentLevel talent, long before, long after)
    {
        // The table gives the wanted talent all 20 parts of the range, so the draw is certain.
        // Talented adds one to the meter, Genius empties it, and Gifted takes it from 29 down to
        // 9.
        GameStats.Configuration.HeroTalentPremiumRandomRange = 20;
        GameStats.Configuration.HeroTalentPremiumPTable = new() { [talent] = 20 };
        Heroes.SeraphMeterExperience = before;

        Assert.Equal(talent, Assert.Single(Heroes.RefreshRecruitableHeroes(true)).TalentLevel);
        Assert.Equal(after, Heroes.SeraphMeterExperience);
    }

    /// <summary>It has to be worth looking at.</summary>
    [Fact]
    public void Golden_flyers_fill_the_meter_now_and_then()
    {
        // Select is lazy, so the premium draws run while Assert.Contains reads them, and they can
        // end at the first that reaches level 2.
        var levels = Enumerable.Range(0, 1000).Select(_ =>
        {
            Heroes.RefreshRecruitableHeroes(premium: true);
            return Heroes.GetSeraphMeterLevel();
        });
        Assert.Contains(2, levels);
    }

    /// <summary>
    /// The id is provisional: it is read when the recruit is made, and HireHero settles the final
    /// one.
    /// </summary>
    private static JobBasedHeroViewModel Recruit() => HeroFactory.Instance.GetNewHero(Heroes.NextHeroId, TalentLevel.Mediocre, "me");
}
