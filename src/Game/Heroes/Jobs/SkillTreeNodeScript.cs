namespace Vellumbra.Heroes.Jobs;

/// <summary>A node of a skill or mastery tree. Its frame tells how far it has been learnt.</summary>
public sealed class SkillTreeNodeScript : Component
{
    private static readonly Colour Grey = new(0.5f, 0.5f, 0.5f);

    private Action<ISkillTreeNode>? click;

    public Sprite ShroudSprite { get; set; }

    public Sprite IconSprite { get; set; }

    public Label LevelLabel { get; set; }

    /// <summary>Shows on a node that can be learnt now.</summary>
    public SceneObject ReadyGlow { get; set; }

    /// <summary>Shows on a node at its last level.</summary>
    public SceneObject FullMark { get; set; }

    public ISkillTreeNode? Node { get; private set; }

    public void Set(ISkillTreeNode node, Action<ISkillTreeNode>? onClick, int level, bool isUnlocked)
    {
        (Node, click) = (node, onClick);
        ShroudSprite.Colour = UiUtils.GetSkillTreeNodeColor(node, level, isUnlocked);
        IconSprite.Picture = PrefabFactory.Instance.GetSkillIconSprite(node.SpriteIconName ?? "");
        IconSprite.Colour = level > 0 || isUnlocked ? Colour.White : Grey;
        LevelLabel.Text = $"{level}/{node.NumberOfLevels}";
        ReadyGlow.Active = isUnlocked && level == 0;
        FullMark.Active = level >= node.NumberOfLevels;
    }

    public void OnClick() => click?.Invoke(Node!);
}
