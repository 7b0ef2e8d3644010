using Vellumbra.Figures;

namespace Vellumbra.Unreached.Skirmish;

/// <summary>What a skirmish character or a body on show can do, each of the blows, deaths and spells in two ways.</summary>
public sealed class VisualController : Component
{
    private static readonly string[] Attacks = ["Slash", "Jab"];
    private static readonly string[] Casts = ["Cast", "ThrowSupply"];

    private bool isFacingLeft;

    public Figure? Anim { get; set; }

    /// <summary>What is mirrored when the character turns.</summary>
    public SceneObject? SwappingFaceTransform { get; set; }

    public void SetFacingLeft(bool left)
    {
        if (left != isFacingLeft)
        {
            Flip();
            isFacingLeft = left;
        }
    }

    public void Flip() => SwappingFaceTransform?.LocalScale *= new Vector2(-1, 1);

    public void PlayWalk() => SetStance(Figure.Run);

    public void PlayIdle() => SetStance(Figure.Idle);

    public void PlayAttack() => PlayAttack(Chance.Game.Range(0, 2));

    public void PlayAttack(int type) => Play(Attacks[type], "Attack");

    public void PlayCast(int type) => Play(Casts[type], "Attack");

    public void PlayHit() => Play("Hit", "Hit");

    public void PlayDeath() => PlayDeath(Chance.Game.Range(0, 2));

    /// <summary>The second death is a fall backwards.</summary>
    public void PlayDeath(int type)
    {
        if (type == 1)
        {
            Flip();
            isFacingLeft = !isFacingLeft;
        }

        Anim?.StopAction();
        SetStance("Dead");
    }

    private void SetStance(string stance) => Anim?.Stance = stance;

    private void Play(string clip, string otherwise)
    {
        if (Anim?.Play(clip) == false)
        {
            Anim.Play(otherwise);
        }
    }
}
