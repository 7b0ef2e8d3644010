using System.Reflection;
using System.Runtime.CompilerServices;
using Vellumbra.Core;

namespace Vellumbra.Desktop;

/// <summary>
/// Compiles the game's methods while the loading screen shows, which takes half a second of another processor. Otherwise that would
/// be done when they are first called, and the player would wait for it at each new page.
/// </summary>
internal static class Rehearsal
{
    private const BindingFlags All = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    public static void Begin() => new Thread(CompileAll) { IsBackground = true, Priority = ThreadPriority.BelowNormal }.Start();

    public static void CompileAll()
    {
        var types = from assembly in (Assembly[])[typeof(GameHost).Assembly, typeof(Engine).Assembly]
                    from type in assembly.GetTypes()
                    where !type.ContainsGenericParameters && !type.IsAssignableTo(typeof(Delegate))
                    select type;
        foreach (var method in types.SelectMany(type => type.GetMethods(All).Concat<MethodBase>(type.GetConstructors(All))))
        {
            if (!method.IsAbstract && !method.ContainsGenericParameters)
            {
                RuntimeHelpers.PrepareMethod(method.MethodHandle);
            }
        }
    }
}
