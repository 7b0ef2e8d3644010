/*
 * Loads the templates of the shipped content one after another by name and fails with a list of
 * what they lack.
 */
using Vellumbra.Templates;

namespace Vellumbra.Tests.UI;

/// <summary>The net under the whole interface: whatever a template names must be there.</summary>
public class AllTemplatesTests
{
    [Fact]
    public void Every_template_loads()
    {
        using var engine = new Engine { Content = ContentPack.Shipped };
        var library = TemplateLibrary.Of(ContentPack.Shipped);
        var problems = new SortedSet<string>(StringComparer.Ordinal);
        foreach (var name in library.Names)
        {
            try
            {
                library.Find(name);
            }
            catch (ContentException e)
            {
                // One exception can carry several problems, one to a line. The set keeps a problem
                // that several templates share from being listed twice.
                problems.UnionWith(e.Message.Split('\n'));
            }
        }

        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }
}
