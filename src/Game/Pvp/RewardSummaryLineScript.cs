/*
 * Puts the title and items of one reward tier into a list row; RankingTableRewardPopup calls Set
 * for each row that its grid fills.
 */
namespace Vellumbra.Pvp;

/// <summary>What a place or a rating pays.</summary>
public sealed class RewardSummaryLineScript : Component
{
    public Label SummaryTitleLabel { get; set; }

    public ItemDisplayGridScript ItemDisplayGrid { get; set; }

    public void Set(string title, IEnumerable<ClientItemStack> items)
    {
        SummaryTitleLabel.Text = title;
        ItemDisplayGrid.Set(items);
    }
}
