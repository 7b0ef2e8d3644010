namespace ZorvaneServer.Model.Model;

/// <summary>
/// Everything the server stores under keys. The server assigns them; a record whose <see cref="PK"/> is blank is not
/// a stored one and counts as "not found".
/// </summary>
public class DbEntry
{
    public string? PK { get; set; }
    public string? SK { get; set; }
    public string? LOOKUP { get; set; }
    public string? GSIBucket { get; set; }
}
