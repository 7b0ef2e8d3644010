namespace Vellumbra;

/// <summary>Marks a component of which each game has one, found through <see cref="Engine.One{T}"/> from its creation on.</summary>
public interface ISingle;

/// <summary>A manager or screen of which each game has one: <c>HeroManager.Instance</c>.</summary>
public abstract class Single<T> : Component, ISingle where T : Single<T>
{
    /// <summary>This game's instance. Code that also runs in games without one asks <see cref="Engine.One{T}"/>.</summary>
    public static T Instance => Engine.Current.One<T>()
        ?? throw new InvalidOperationException($"This game has no {typeof(T).Name}.");
}
