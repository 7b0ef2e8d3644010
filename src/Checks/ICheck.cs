using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>A rule that the finished pack must keep. Each class that implements it runs by itself; one rule a class.</summary>
public interface ICheck
{
    IEnumerable<Problem> Run(ContentPack pack);

    /// <summary>What all rules of a kind find: those of the tables, or every one there is.</summary>
    static IEnumerable<Problem> RunAll<T>(ContentPack pack) where T : ICheck =>
        from type in typeof(ICheck).Assembly.GetTypes()
        where type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(T))
        orderby type.Name
        from problem in ((ICheck)Activator.CreateInstance(type)!).Run(pack)
        select problem;
}
