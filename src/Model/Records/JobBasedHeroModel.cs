namespace ZorvaneGameServer.Model;

/// <summary>A saved hero; heroes for hire and opponents' heroes travel in the same form.</summary>
public class JobBasedHeroModel
{
    public int Id { get; set; }
    public string Name { get; set; }
    public CharBodyParts BodyParts { get; set; }

    /// <summary>One entry for each job held.</summary>
    public List<JobStats> Jobs { get; set; }

    public int CharacterLevel { get; set; }
    public int CharacterExp { get; set; }

    /// <summary>
    /// With <see cref="IsActive"/>, the place in the single formation of saves that hold no formations of their own;
    /// -1 for none.
    /// </summary>
    public int FormationPosition { get; set; }

    public bool HideHelmet { get; set; }
    public bool HideBack { get; set; }
    public bool IsActive { get; set; }
    public HeroBackground HeroBackground { get; set; }
    public TalentLevel TalentLevel { get; set; }

    /// <summary>Ids of the owned items worn.</summary>
    public Dictionary<EquipmentSlot, int>? Equipment { get; set; }

    /// <summary>The hero's own counters, "ReincarnationCount" among them.</summary>
    public Dictionary<string, int>? Statistics { get; set; }
}

/// <summary>A hero's progress in one job.</summary>
public class JobStats
{
    public int JobDefinitionId { get; set; }
    public int JobLevel { get; set; }

    /// <summary>True for exactly one of a hero's jobs.</summary>
    public bool IsActive { get; set; }

    public Dictionary<int, int>? SkillTreeNodeLevels { get; set; }

    /// <summary>The three skill slots in order; -1 marks an empty one.</summary>
    public List<int>? AssignedSkillIds { get; set; }

    public int MasteryLevel { get; set; }

    /// <summary>Slot to the id of the owned orb.</summary>
    public Dictionary<int, int>? MasteryOrbs { get; set; }

    public Dictionary<int, Dictionary<int, int>>? MasteryTreeNodeLevelsByMasteryLevel { get; set; }

    /// <summary>Ids of the items that the hero had to lay down where the job is not known. With the job he puts them on again.</summary>
    public Dictionary<EquipmentSlot, int>? LaidDown { get; set; }

    /// <summary>0 until one has been drawn.</summary>
    public int MasteryTreeSeed { get; set; }
}
