/*
 * Carries one event's dates and icon name, without checking them.
 */
namespace ZorvaneServer.Model.Model.Event;

public class GameEvent
{
    public int Id { get; set; }
    public DateTime StartDate { get; set; }
    public DateTime EndDate { get; set; }
    public string IconName { get; set; }
}
