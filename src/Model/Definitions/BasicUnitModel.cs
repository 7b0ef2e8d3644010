namespace ZorvaneGameServer.Model;

/// <summary>A fighting unit that is not a player's hero. Chances and rates are fractions.</summary>
public class BasicUnitModel
{
    public string Name { get; set; }

    /// <summary>The template of the body.</summary>
    public string? PrefabName { get; set; }

    /// <summary>The template of the whole unit; blank for the ordinary creep's.</summary>
    public string? TemplateOverride { get; set; }

    public CharBodyPartsMulti? BodyParts { get; set; }
    public CharEquipmentMulti? DefaultEquipment { get; set; }
    public float SpriteScale { get; set; }

    /// <summary>How far others keep away.</summary>
    public float? RVORadiusOverride { get; set; }

    public float? ColliderWidthOverride { get; set; }
    public float? ColliderHeightOverride { get; set; }
    public double BaseHealthPercent { get; set; }
    public double BaseDamagePercent { get; set; }
    public double BaseArmorPercent { get; set; }
    public double Speed { get; set; }
    public double BaseCritRate { get; set; }
    public double CritRatePerLevel { get; set; }

    /// <summary>Extra damage of a critical hit.</summary>
    public double CritDamage { get; set; }

    public double BaseDodge { get; set; }
    public double BaseBlock { get; set; }

    /// <summary>The part of the damage dealt that heals the unit.</summary>
    public double BaseVampirism { get; set; }

    /// <summary>The unit's level.</summary>
    public double UpgradeLevel { get; set; }

    public ActiveSkillModelBase MainAttack { get; set; }
    public List<ActiveSkillModelBase>? ActiveSkills { get; set; } = [];
    public List<ITriggeredSkill>? TriggeredSkills { get; set; }
    public Dictionary<ElementType, float>? BaseElementalResists { get; set; } = [];

    /// <summary>
    /// A unit of the same kind with skills and resistances of its own. Looks, triggered skills and what the skills hold
    /// stay shared with this one.
    /// </summary>
    public virtual BasicUnitModel Clone()
    {
        if (MainAttack is null)
        {
            throw new InvalidOperationException($"The unit '{Name}' has no main attack.");
        }

        var copy = (BasicUnitModel)MemberwiseClone();
        copy.MainAttack = MainAttack.Clone();
        copy.ActiveSkills = new(ActiveSkills?.Count ?? 0);
        if (ActiveSkills is not null)
        {
            foreach (var skill in ActiveSkills)
            {
                copy.ActiveSkills.Add(skill?.Clone()!);
            }
        }

        copy.BaseElementalResists = BaseElementalResists is null ? [] : new(BaseElementalResists);
        return copy;
    }
}

/// <summary>A hero of the shared model; only its portrait is used. The player's heroes are <see cref="JobBasedHeroModel"/>.</summary>
public class HeroModel : BasicUnitModel
{
    public string? ClassTypeName { get; set; }
    public string? AvatarIconName { get; set; }
    public int TrancendenceLevel { get; set; }
    public Lane Lane { get; set; }
    public bool IsActive { get; set; }
    public int StarLevel { get; set; }
    public int UpgradeCostDecreaseLevel { get; set; }
    public int BaseGoldUpgradeCost { get; set; }
}
