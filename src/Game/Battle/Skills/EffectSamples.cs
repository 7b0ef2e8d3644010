/*
 * Turns the effect templates of a content pack into looping demonstrations. In pairs each name
 * with an action, and SkillWith picks a skill model by the first part on the template's root;
 * templates that match nothing are left out. The action runs Show, which starts an offline game
 * and hands the built skill to a Player component. Player sets up one caster and three foes around
 * the camera, then its Play routine casts the skill again after each Pause.
 */
using Vellumbra.Drawing;
using Vellumbra.Templates;

namespace Vellumbra.Battle.Skills;

/// <summary>Shows every effect of the content at work: a skeleton casts a skill with it at three creeps, again and again.</summary>
internal sealed class EffectSamples : ISamples
{
    /// <summary>
    /// Longer than the 2 seconds of the zone and the 2.5 of the shield and the silence, so these
    /// run out before the next cast.
    /// </summary>
    private const double Pause = 3;

    public IEnumerable<(string Name, Action<Engine> Show)> In(ContentPack content)
    {
        var library = TemplateLibrary.Of(content);
        foreach (var name in library.Names)
        {
            if (SkillWith(library.Find(name)) is { } skill)
            {
                // The skill is captured, so showing a sample again reuses the same model; Show
                // then writes the same name and percentage into it.
                yield return (name, _ => Show(skill, name));
            }
        }
    }

    private static ActiveSkillModelBase? SkillWith(Template effect)
    {
        var name = effect.Name;
        // Only the first part counts, so the order of parts in a template decides its sample. A
        // root without parts gives null, and then the name decides: it must end in "Shield" or be
        // "Silenced". A root that starts with StatusEffectStun gets a melee hit that stuns, and
        // its own name goes unused.
        return effect.Root.Parts.FirstOrDefault()?.Type.Name switch
        {
            nameof(BounceProjectile) => new BounceRangedActiveSkillModel { ProjectilePrefabName = name, ProjectileSpeed = 14, TotalBounces = 3 },
            nameof(AoeProjectile) => new AoeRangedActiveSkillModel { ProjectilePrefabName = name, ProjectileSpeed = 12, AoeRange = 3, ShouldUseBezierCurve = true },
            nameof(BasicProjectile) => new BasicRangedActiveSkillModel { ProjectilePrefabName = name, ProjectileSpeed = 12, OnHitPrefabName = "PierceHit" },
            nameof(SelfAoe) => new AoeMeleeActiveSkillModel { AoePrefabName = name, AoeRange = 3 },
            nameof(ZoneAoe) => new AoeZoneActiveSkillModel { AoePrefabName = name, AoeRange = 3.3f, TimeToLive = 2, ProcTime = 1 },
            nameof(WaveProjectile) => new WaveRangedActiveSkillModel { ProjectilePrefabName = name, ProjectileSpeed = 0.22f, Duration = 1.2f },
            nameof(MeleeSweepAttack) => new MeleeSweepActiveSkillModel { PrefabName = name, SweepSpeed = 1.2f, SweepFullRotations = 0.5f, SweepLength = 4.5f },
            nameof(Charge) => new ChargeActiveSkillModel { ChargePrefabName = name, HitPrefabName = "HeavyHit" },
            nameof(MoveTo) => new RetreatActiveSkillModel { RetreatPrefabName = name, EndPrefabName = "SmokePuff", Distance = 5 },
            nameof(StatusEffectStun) => new BasicMeleeActiveSkillModel { HitPrefabName = "HeavyHit", StunChance = 1, StunDuration = 2 },
            nameof(AutoDestruct) => new BasicMeleeActiveSkillModel { HitPrefabName = name },
            null when name.EndsWith("Shield", StringComparison.Ordinal) => new ShieldActiveSkillModel { EffectPrefabName = name, Duration = 2.5f },
            null when name == "Silenced" => new SilenceActiveSkillModel { Duration = 2.5f },
            _ => null,
        };
    }

    private static void Show(ActiveSkillModelBase skill, string name)
    {
        OfflineGame.Start();
        (skill.Name, skill.DamagePercentagePerLevel) = (name, 0.01f);
        new SceneObject("Player").Add<Player>().Skill = UnitFactory.Build(skill);
    }

    private sealed class Player : Component
    {
        /// <summary>
        /// An offset from the camera, like the places of the foes.
        /// </summary>
        private static readonly Vector2 CastersPlace = new(-4, -5);

        private readonly List<SceneObject> foes = [];
        private AIInterface caster;

        public SkillViewModel Skill { get; set; }

        protected override void Started()
        {
            var ground = new SceneObject("Ground") { Position = Engine.Camera.Position }.Add<SpriteView>();
            (ground.Picture, ground.Depth) = (Engine.Content?.FindPicture("battlefield/meadow"), FieldDepth.Ground);
            caster = Stand("Skeleton", UnitSide.Player, CastersPlace);
            foes.Add(Stand("Ogre", UnitSide.Enemy, new Vector2(3, 0)).Object);
            foes.Add(Stand("Mushroom", UnitSide.Enemy, new Vector2(-1, 4)).Object);
            foes.Add(Stand("Cactus", UnitSide.Enemy, new Vector2(5, 5)).Object);
            // Comes last, because Play reads the caster and the foes.
            StartRoutine(nameof(Play), Play());
        }

        private IEnumerator<Wait> Play()
        {
            while (true)
            {
                // Charge and MoveTo carry the caster away, so each round puts it back first.
                caster.Object.Position = Engine.Camera.Position + CastersPlace;
                // Only the ogre is aimed at. The others stand 5.4 to 6.1 units from it and from
                // each other, within the 10 that a bounce searches, so a chain of three hits can
                // reach all.
                Skill.Activate(caster.Combatant!, caster.Side, caster.Object, caster.Object, foes.Take(1), ignoreCooldown: true);
                yield return Wait.Seconds(Pause);
            }
        }

        /// <summary>A unit that only stands there.</summary>
        private AIInterface Stand(string body, UnitSide side, Vector2 place)
        {
            var unit = UnitFactory.Build(new BasicUnitModel { Name = body, PrefabName = body, SpriteScale = 1, MainAttack = new BasicMeleeActiveSkillModel() });
            (unit.Health, unit.Damage) = (1e6, 100);
            place += Engine.Camera.Position;
            var ai = BattleUnit.Spawn(unit, "Creep", side, place, place).Ai.Value!;
            // With its controller off the unit does nothing of its own accord.
            ai.Get<BaseUnitController>()!.IsOn = false;
            ai.SetFacing(side == UnitSide.Enemy);
            return ai;
        }
    }
}
