namespace Vellumbra.Battle.Skills;

/// <summary>Decides whom a skill strikes.</summary>
public static class SkillTargetSelector
{
    /// <summary>The first whom the skill would choose within the range.</summary>
    public static SceneObject? GetFirstTarget(SceneObject casterObject, Vector2 origin, UnitSide side, SkillViewModel skill, float range) =>
        throw new NotImplementedException();
}
