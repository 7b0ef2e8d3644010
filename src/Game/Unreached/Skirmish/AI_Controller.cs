/*
 * Sends characters in at the left or right spawn points and sets the minions on the nearest living
 * target. Targets are collected once at the start, minions anew a frame after each wave. That
 * refresh makes every minion found call FindTarget, which comes back here to FindClosestTarget.
 */
namespace Vellumbra.Unreached.Skirmish;

/// <summary>Marks whom the computer's characters attack.</summary>
public sealed class TargetableByAI : Component;

/// <summary>Sends the computer's characters into the skirmish and shows them their enemies.</summary>
public sealed class AI_Controller : FirstOnly<AI_Controller>
{
    private List<TargetableByAI> targets = [];
    private List<Minion> minions = [];

    public List<SceneObject> SpawnPositionsLeft { get; set; } = [];

    public List<SceneObject> SpawnPositionsRight { get; set; } = [];

    public Template SkeletonPrefab { get; set; }

    public Template DarkKnightPrefab { get; set; }

    public Template OgrePrefab { get; set; }

    /// <summary>
    /// Exists is tested first, so Alive is not asked of a removed target. Null when nobody is left.
    /// </summary>
    public TargetableByAI? FindClosestTarget(Vector2 position) => targets
        .Where(one => one.Exists && !one.Get<Alive>()!.IsDead)
        .MinBy(one => Vector2.Distance(one.Object.Position, position));

    public void RetargetAllMinions() => minions.ForEach(minion => minion.FindTarget());

    /// <summary>A step later the new ones can take orders too.</summary>
    public void RefreshMinionsNextFrame() => StartRoutine(nameof(RefreshMinions), RefreshMinions());

    public SceneObject SpawnLeft(Template template) => Spawn(template, SpawnPositionsLeft);

    public SceneObject SpawnRight(Template template) => Spawn(template, SpawnPositionsRight);

    /// <summary>
    /// Rolled for each character, so a wave of three can split between the sides.
    /// </summary>
    public SceneObject SpawnAtRandomSide(Template template) => Chance.Game.Value < 0.5f ? SpawnLeft(template) : SpawnRight(template);

    public void SpawnSkeletons() => SpawnWave(3, () => SpawnAtRandomSide(SkeletonPrefab));

    public void SpawnSkeletonsRight() => SpawnWave(2, () => SpawnRight(SkeletonPrefab));

    public void SpawnDarkKnights() => SpawnWave(2, () => SpawnAtRandomSide(DarkKnightPrefab));

    public void SpawnOgre() => SpawnWave(1, () => SpawnAtRandomSide(OgrePrefab));

    public void SpawnOgres() => SpawnWave(5, () => SpawnAtRandomSide(OgrePrefab));

    /// <summary>
    /// Read just once: a target that joins the scene later is not in the list.
    /// </summary>
    protected override void Started() => targets = Engine.Scene.FindAll<TargetableByAI>();

    private static SceneObject Spawn(Template template, List<SceneObject> places)
    {
        var place = Chance.Game.Pick(places).Position;
        // Built inactive so that it is already in its place when it is switched on.
        var made = template.Build(null, active: false);
        made.Position = place;
        made.Active = true;
        return made;
    }

    private void SpawnWave(int count, Action spawn)
    {
        for (var i = 0; i < count; i++)
        {
            spawn();
        }

        // Once for the whole wave, after its last character has been made.
        RefreshMinionsNextFrame();
    }

    private IEnumerator<Wait> RefreshMinions()
    {
        yield return Wait.Frame;
        minions = Engine.Scene.FindAll<Minion>();
        // Older minions choose again too and may turn to a nearer target; for an unchanged one
        // AttackTarget does nothing.
        RetargetAllMinions();
    }
}
