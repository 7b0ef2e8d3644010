namespace Vellumbra.Checks;

/// <summary>Something wrong in the content, told so that whoever edits it finds the place.</summary>
/// <param name="File">Relative to the content folder: "tables/jobs/6.json".</param>
/// <param name="Place">A line, an id or a path inside the file.</param>
/// <param name="Reason">What is wrong and what would be right.</param>
public sealed record Problem(string File, string Place, string Reason)
{
    /// <summary>The form in which the build takes up errors.</summary>
    public override string ToString() => $"content/{File} : error : {Place}: {Reason}";
}
