namespace Vellumbra.Heroes.Roster;

public partial class HeroManager
{
    /// <summary>Emblems for another hero's background.</summary>
    public const int BackgroundChangePrice = 3;

    private StateHeroData State => state ?? throw new InvalidOperationException("The player's heroes have not been loaded.");

    /// <summary>
    /// The hero joins the roster, and the first formation if that has room. False for one who is here already, looks like
    /// another, or is no recruit any more: ask for the price only after a true.
    /// </summary>
    public bool HireHero(JobBasedHeroViewModel hero, bool fromRecruitables)
    {
        if (Heroes.Exists(other => other == hero || LooksLike(hero, other)) || (fromRecruitables && !RecruitableHeroes.Remove(hero)))
        {
            return false;
        }

        State.RecruitableHeroes = Records(RecruitableHeroes);
        hero.Id = NextHeroId;
        Heroes.Add(hero);
        GameStats.IncrementStatistic(PlayerStatistic.TotalHeroCount, 1);
        PlaceInFirstFormation(hero);

        // Runes and orbs reach him by his id and his place, and he has both only now.
        hero.RecalculateStats();
        NotifyHeroesChanged();
        TransientNotifcationPopup.Instance.Show($"{hero.Name} has been hired!");
        return true;
    }

    /// <summary>Lets one of the player's heroes go, after the player has been asked, for a part of what was spent on it.</summary>
    public void RetireHero(JobBasedHeroViewModel hero, Action? completeCallback, bool excludeTalentTokens)
    {
        if (Heroes.Count < 2)
        {
            OkayDialog.Instance.Show("You cannot retire your last hero. Hire another hero before retiring this one.");
        }
        else if (FormationManager.GetFormationsWithHero(hero.Id).Count > 0)
        {
            YesNoDialog.Instance.Show(
                $"{hero.Name} is used in one or more formations. Retiring this hero will remove them from all formations. Proceed?",
                () => DoRetireHero(hero, completeCallback, excludeTalentTokens));
        }
        else
        {
            DoRetireHero(hero, completeCallback, excludeTalentTokens);
        }
    }

    /// <summary>The last question before the hero goes.</summary>
    public void DoRetireHero(JobBasedHeroViewModel hero, Action? completeCallback, bool excludeTalentTokens)
    {
        // Also in earlier jobs: nothing is returned for those, but he can go back to them and forget.
        var hasPoints = hero.Jobs.Exists(job => job.AllocatedSkillPoints > 0 || job.SkillTreeNodeLevels.Values.Any(level => level > 0));
        YesNoDialog.Instance.Show(
            hasPoints
                ? $"WARNING: {hero.Name} has points in Skill and/or Mastery Trees. You will get more Skill Books by resetting those before retiring.\n\nDo you still wish to proceed? This action cannot be undone."
                : $"Confirm retirement of {hero.Name}? This action cannot be undone.",
            Retire);

        void Retire()
        {
            var refund = GameStats.GetRetireWorth(hero, excludeTalentTokens);
            if (!Heroes.Remove(hero))
            {
                return;
            }

            FormationManager.Instance.RemoveHeroFromAllFormations(hero.Id);
            RefreshParty();
            LootRewardPopup.Give(refund, "Hero Retired", $"Farewell, sweet {hero.Name}.");
            RankingService.CloseGaps();
            completeCallback?.Invoke();
        }
    }

    /// <summary>The hero takes over the background of another, who retires for it.</summary>
    public void ChangeHeroBackground(JobBasedHeroViewModel hero, JobBasedHeroViewModel targetHero)
    {
        if (Heroes.Contains(hero) && ItemManager.Instance.HasItemStack(ItemHelper.BACKGROUND_CHANGE_ITEM_ID, BackgroundChangePrice))
        {
            RetireHero(targetHero, Apply, excludeTalentTokens: true);
        }

        void Apply()
        {
            if (ItemManager.Instance.TrySpend(ItemHelper.BACKGROUND_CHANGE_ITEM_ID, BackgroundChangePrice))
            {
                hero.HeroBackground = targetHero.HeroBackground;
                hero.Refresh();
                NotifyHeroesChanged();
                TransientNotifcationPopup.Instance.Show($"{hero.Name} is now a {hero.HeroBackground}!");
            }
        }
    }

    public void SetAvatarHero(JobBasedHeroViewModel hero)
    {
        State.AvatarHeroId = hero.Id;
        MarkChanged();
    }

    /// <summary>Puts the hero in the place of the one with the same id.</summary>
    public void ReplaceHeroViewModel(JobBasedHeroViewModel hero)
    {
        Heroes.RemoveAll(other => other.Id == hero.Id);
        Heroes.Add(hero);
    }

    /// <summary>Draws a new recruit. Rare talents empty the meter that premium draws fill.</summary>
    public List<JobBasedHeroViewModel> RefreshRecruitableHeroes(bool premium)
    {
        var recruits = HeroFactory.Instance.GetNewHeroes(1, premium);
        var rules = GameStats.Configuration;
        SeraphMeterExperience = recruits.Max(hero => hero.TalentLevel) switch
        {
            TalentLevel.Genius => Math.Max(0, SeraphMeterExperience - rules.HeroTalentPremiumRandomRange),
            TalentLevel.Gifted => Math.Max(0, SeraphMeterExperience - rules.HeroTalentPremiumPTable[TalentLevel.Gifted]),
            _ => SeraphMeterExperience + (premium ? 1 : 0),
        };
        return SetRecruitableHeroes(recruits);
    }

    public List<JobBasedHeroViewModel> SetRecruitableHeroes(IEnumerable<JobBasedHeroViewModel> heroes)
    {
        RecruitableHeroes = [.. heroes];
        State.RecruitableHeroes = Records(RecruitableHeroes);
        State.LastRefresh = ServerManager.Instance.GetServerNow();
        SaveTimer.Ask();
        return RecruitableHeroes;
    }

    public void ClearRecruitableHeroes() => SetRecruitableHeroes([]);

    private static List<JobBasedHeroModel> Records(IEnumerable<JobBasedHeroViewModel> heroes) => [.. heroes.Select(hero => hero.GetModel())];

    private static bool LooksLike(JobBasedHeroViewModel one, JobBasedHeroViewModel other) =>
        (one.Name, one.HeroBackground, one.TalentLevel, one.Level, one.ActiveJob.Job.Id)
        == (other.Name, other.HeroBackground, other.TalentLevel, other.Level, other.ActiveJob.Job.Id);

    private void PlaceInFirstFormation(JobBasedHeroViewModel hero)
    {
        var places = GetFormation(FormationKey.PVE_1).HeroIdByPosition;
        if (places.Count < GameDefinitions.GetFormationSlotCount(ServerManager.Instance.PlayerInfo.CaptainLevel))
        {
            places[RandomGenerator.Random(Enumerable.Range(0, Formations.Positions).Except(places.Keys))] = hero.Id;
            FormationManager.Instance.RefreshActiveFormation();
        }
    }
}
