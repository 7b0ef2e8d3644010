using System.Numerics;

namespace Vellumbra.Widgets;

/// <summary>What a scroll view and a table need to know about a widget that is as large as what it shows.</summary>
public interface IContent
{
    /// <summary>The room that the content takes, around its object's place.</summary>
    (Vector2 Corner, Vector2 Size) Extent { get; }
}
