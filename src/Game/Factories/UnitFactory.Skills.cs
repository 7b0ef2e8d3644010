namespace Vellumbra.Factories;

public partial class UnitFactory
{
    /// <summary>A new skill with a cooldown of its own. It keeps the definition that it is given.</summary>
    public static SkillViewModel Build(ActiveSkillModelBase definition) => throw new NotImplementedException();

    public static ITriggeredSkillInstance Build(ITriggeredSkill definition) => throw new NotImplementedException();
}
