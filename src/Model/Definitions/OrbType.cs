/*
 * Names the orb types MasteryOrbBase.Type can hold; unset means Passive.
 */
namespace ZorvaneGameServer.Model.MasteryOrbs;

public enum OrbType
{
    Passive,
    Skill,
    Supreme,
}
