using Vellumbra.Figures;

namespace Vellumbra.Battle.Units;

/// <summary>The fighting side of a scene object: its combatant, health, overlay and the effects it carries.</summary>
public sealed partial class AIInterface : Component
{
    private static readonly string[] DeathMarkerTags = ["Hero", "Creep", "Boss"];

    private Ref<UnitOverlayScript> overlay;
    private JobBasedHeroViewModel? hero;

    /// <summary>What the unit looks like; mirrored when it turns. None for a building.</summary>
    public SceneObject? Body { get; set; }

    public Template? UnitOverlayPrefab { get; set; }

    /// <summary>What floats above the unit. There is none as long as nobody looks.</summary>
    public UnitOverlayScript? UnitOverlayScript
    {
        get
        {
            if (overlay.Value == null && Engine.IsShown && Object.IsActive)
            {
                SetupOverlay();
            }

            return overlay.Value;
        }
    }

    /// <summary>None for a main base.</summary>
    public ICombatant? Combatant { get; private set; }

    public UnitSide Side { get; private set; }

    public bool IsBoss { get; private set; }

    /// <summary>Heroes fight heroes, or human enemies: nobody could tell from their clothes who is whose.</summary>
    public bool ShowsSide { get; private set; }

    /// <summary>False for clones: they are not cloned again.</summary>
    public bool CanBeCloned { get; set; }

    /// <summary>The combatant's armour as it was at binding; buffs are added when a hit comes.</summary>
    public double ArmorWithBuffs { get; set; }

    public double Damage { get; set; }

    public double Speed { get; set; }

    /// <summary>How much each aggressor has threatened this unit.</summary>
    public Dictionary<SceneObject, double> ThreatTable { get; } = [];

    public bool IsBuilding => Object.Layer is Layers.PlayerBuilding or Layers.EnemyBuilding;

    public bool IsHero => hero != null;

    /// <summary>How high the top of its head is, for a unit of scale 1.</summary>
    public float Top => Object.GetBelow<Figure>(true) is { } figure ? figure.Height * Math.Abs(Body?.LocalScale.Y ?? 1) : 0;

    /// <summary>Does the unit carry a clone's mark?</summary>
    public bool IsClone() => Get<CloneEffect>() != null;

    public void SetUnit(UnitViewModel unit, UnitSide side, bool isBoss) => Bind(unit, null, side, isBoss, canBeCloned: true, resetThreat: true);

    public void SetHero(JobBasedHeroViewModel hero, UnitSide side, bool resetThreat) => Bind(hero, hero, side, isBoss: false, canBeCloned: true, resetThreat);

    public void SetHeroClone(JobBasedHeroViewModel hero, UnitSide side, bool resetThreat) => Bind(hero, hero, side, isBoss: false, canBeCloned: false, resetThreat);

    /// <summary>Lets the unit be known by its side from now on: by a ring beneath its feet, and a health bar from the start.</summary>
    public void ShowSide()
    {
        ShowsSide = true;
        SetupOverlay();
    }

    /// <summary>The hero has gained a level: a living one is healed to its new maximum.</summary>
    public void RefreshFromHero()
    {
        if (!IsDead())
        {
            TakeStats();
            SetupOverlay();
        }
    }

    /// <summary>The zone has given its heroes a bonus: one who fights feels it at once, with the share of health that he had.</summary>
    public void FeelZoneBonuses()
    {
        if (hero is { IncludeZoneBonuses: true } && !IsDead())
        {
            var share = HealthFractionAsDouble;
            hero.RecalculateStats();
            TakeStats();
            RescaleHealth();
            CurrentHealth = share * MaxHealth;
            overlay.Value?.UpdateHealth(CurrentHealth, MaxHealth, IsBoss);
        }
    }

    /// <summary>Ends all that is passing about the unit: stun, clone's mark, charges and leaps that carry it, effects.</summary>
    public void CleanUp()
    {
        Object.GetBelow<StatusEffectStun>(true)?.EndStun();
        Get<CloneEffect>()?.Remove();
        ReleaseAttachedProjectiles();
        EndAllStatusEffects();
    }

    public void SetOverlayVisible(bool visible) => overlay.Value?.Object.Active = visible;

    /// <summary>Shows above the unit what it is now. In a game that nobody sees this does nothing.</summary>
    public void SetupOverlay()
    {
        if (overlay.Value == null && Engine.IsShown && UnitOverlayPrefab != null)
        {
            overlay = Engine.Pools.Take(UnitOverlayPrefab, Object).Get<UnitOverlayScript>();
        }

        if (overlay.Value is not { } shown)
        {
            return;
        }

        // Above the head, or above the collider of a thing without one.
        shown.Object.LocalPosition = new Vector2(0, Math.Max(Top + 0.4f, (Get<Collider>()?.Radius ?? 0) + 1));
        shown.Setup();
        shown.SetHealthBarColours(Side, !IsHero && !IsBoss && !ShowsSide, ShowsSide);
        if (Combatant != null && (IsBoss || (IsHero && CanBeCloned)))
        {
            shown.SetName(Combatant.Name, Side);
        }

        shown.UpdateHealth(CurrentHealth, MaxHealth, IsBoss);
        LayRing();
        foreach (var effect in StatusEffects)
        {
            shown.AddStatusIcon(effect, effect.SkillModel);
        }

        shown.Object.Active = true;
    }

    public void SetFacing(bool faceLeft)
    {
        if (Body is { } body)
        {
            var scale = body.LocalScale;
            if (scale.X < 0 != faceLeft)
            {
                body.LocalScale = scale with { X = -scale.X };
            }
        }
    }

    public void ReleaseAttachedProjectiles()
    {
        Object.GetAllBelow<Charge>(true).ForEach(charge => Engine.Pools.Return(charge.Object));
        Object.GetAllBelow<MoveTo>(true).ForEach(leap => Engine.Pools.Return(leap.Object));
    }

    // Only on the field: a body in its pool must not grow with the hero who fought in it last.
    protected override void Enabled() => hero?.LevelChanged += RefreshFromHero;

    protected override void Disabled() => hero?.LevelChanged -= RefreshFromHero;

    protected override void Reset() => (Combatant, hero) = (null, null);

    private void LayRing()
    {
        if (Object.GetBelow<Figure>(true) is { } figure)
        {
            figure.Ring = IsBoss || ShowsSide ? Engine.Content!.FindPicture(IsBoss ? "creeps/boss-ring" : "creeps/ring") : null;
            figure.RingColour = Side == UnitSide.Enemy ? UnitOverlayScript.EnemyHealthBarColor : UnitOverlayScript.PlayerHealthBarColor;
        }
    }

    private void Bind(ICombatant combatant, JobBasedHeroViewModel? newHero, UnitSide side, bool isBoss, bool canBeCloned, bool resetThreat)
    {
        if (Combatant != null && Combatant != combatant)
        {
            // What was aimed at the former unit must not find this one.
            Object.BeginUse();
        }

        CleanUp();
        Object.Layer = TeamLayers.GetUnitLayer(side);
        hero?.LevelChanged -= RefreshFromHero;
        (Combatant, hero, Side, IsBoss, CanBeCloned) = (combatant, newHero, side, isBoss, canBeCloned);
        ShowsSide = !isBoss && combatant is UnitViewModel unit && UnitBodyBuilder.IsHuman(unit);
        if (resetThreat)
        {
            ThreatTable.Clear();
        }

        if (IsEnabled)
        {
            hero?.LevelChanged += RefreshFromHero;
        }

        TakeStats();
        SetupOverlay();
    }

    private void TakeStats()
    {
        var combatant = Combatant!;
        (ArmorWithBuffs, Damage, Speed) = (combatant.Armor, combatant.Damage, combatant.Speed + 2);
        SetMaxHealth(combatant.Health);
    }
}
