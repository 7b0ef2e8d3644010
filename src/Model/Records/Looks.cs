namespace ZorvaneGameServer.Model;

/// <summary>A body of named sprites and tints; a part that is null is not drawn. Colours are red, green and blue from 0 to 1.</summary>
public class CharBodyParts
{
    public string? Head { get; set; }
    public string? Ears { get; set; }
    public string? Hair { get; set; }
    public string? Eyebrows { get; set; }
    public string? Eyes { get; set; }
    public string? Mouth { get; set; }
    public string? Beard { get; set; }
    public string? Body { get; set; }

    /// <summary>Tints beard and eyebrows as well.</summary>
    public float[]? HairColor { get; set; }

    public float[]? SkinColor { get; set; }
    public float[]? EyeColor { get; set; }
}

/// <summary>What a figure visibly wears, by sprite name.</summary>
public class CharEquipment
{
    public string? Helmet { get; set; }

    /// <summary>Hides the hair under the helmet; without it the helmet's own name finds the mask.</summary>
    public string? HelmetMask { get; set; }

    public string? Glasses { get; set; }
    public string? Mask { get; set; }
    public string? Earrings { get; set; }
    public string? Armor { get; set; }
    public string? Boots { get; set; }
    public string? Gloves { get; set; }
    public string? Cape { get; set; }

    /// <summary>Null leaves the cape untinted.</summary>
    public float[]? CapeColour { get; set; }

    public string? Back { get; set; }
    public string? Shield { get; set; }

    /// <summary>The first one is drawn for a single weapon.</summary>
    public List<string>? Weapons { get; set; }

    public string? WeaponType { get; set; }
}

/// <summary>Candidates of which each unit's body draws one a part.</summary>
public class CharBodyPartsMulti
{
    public List<string>? Head { get; set; }
    public List<string>? Ears { get; set; }
    public List<string>? Hair { get; set; }
    public List<string>? Eyebrows { get; set; }
    public List<string>? Eyes { get; set; }
    public List<string>? Mouth { get; set; }
    public List<string>? Beard { get; set; }
    public List<string>? Body { get; set; }
    public List<float[]>? HairColor { get; set; }
    public List<float[]>? SkinColor { get; set; }
    public List<float[]>? EyeColor { get; set; }
}

/// <summary>Candidates of which each unit's outfit draws one a piece.</summary>
public class CharEquipmentMulti
{
    public List<string>? Helmet { get; set; }
    public List<string>? Glasses { get; set; }
    public List<string>? Mask { get; set; }
    public List<string>? Earrings { get; set; }
    public List<string>? Armor { get; set; }
    public List<string>? Boots { get; set; }
    public List<string>? Gloves { get; set; }
    public List<string>? Cape { get; set; }
    public List<float[]>? CapeColours { get; set; }
    public List<string>? Back { get; set; }
    public List<string>? Shield { get; set; }
    public List<string>? Weapons { get; set; }
    public string? WeaponType { get; set; }
}
