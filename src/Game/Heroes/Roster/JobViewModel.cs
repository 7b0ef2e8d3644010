using Vellumbra.Content;

namespace Vellumbra.Heroes.Roster;

/// <summary>A job with its icon and body; shared by all heroes that have it.</summary>
public sealed partial class JobViewModel(JobTypeDefinition definition, Picture? icon, Template? template)
{
    public Picture? Icon { get; } = icon;

    public Template? Template { get; } = template;

    public int Id => definition.Id;
}
