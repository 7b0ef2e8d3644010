using System.Reflection;
using System.Runtime.CompilerServices;
using Microsoft.Xna.Framework.Graphics;
using Vellumbra.Core;

namespace Vellumbra.Desktop;

/// <summary>
/// Compiles methods on another processor before they are needed. Otherwise that is done at their first call, and the player waits
/// for it: at the start, and at each new page.
/// </summary>
internal static class Rehearsal
{
    private const BindingFlags All = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    /// <param name="types">Whose methods to compile: <see cref="Drawing"/> or <see cref="Game"/>.</param>
    public static void Begin(Func<IEnumerable<Type>> types) => Task.Factory.StartNew(() => Compile(types()), TaskCreationOptions.LongRunning);

    public static IEnumerable<Type> Drawing() =>
        typeof(GraphicsDevice).Assembly.GetTypes().Where(type => type.Namespace is "Microsoft.Xna.Framework.Graphics" or "MonoGame.OpenGL");

    public static IEnumerable<Type> Game() => typeof(GameHost).Assembly.GetTypes().Concat(typeof(Engine).Assembly.GetTypes());

    public static void Compile(IEnumerable<Type> types)
    {
        var methods = from type in types
                      where !type.ContainsGenericParameters && !type.IsAssignableTo(typeof(Delegate))
                      from method in type.GetMethods(All).Concat<MethodBase>(type.GetConstructors(All))
                      where !method.IsAbstract && !method.ContainsGenericParameters
                      select method.MethodHandle;
        foreach (var method in methods)
        {
            RuntimeHelpers.PrepareMethod(method);
        }
    }
}
